/*
 * Puts the game's audio manager on a page of buttons, sliders and switches, and shows the mixer's
 * load on two meters. Build reads the sound groups and tracks from the content, makes a button for
 * each, and wires the controls straight to the manager. Update then only lays out the page and
 * moves the meters, which it reads from AudioOutput and not from the manager.
 */
using System.Numerics;
using AudioModule;

namespace Quarn.Gallery;

/// <summary>A sound board: a button for every sound and track, the volumes and mutes, and the mixer's state. Nothing is saved.</summary>
public sealed class GallerySound : GameGallery
{
    private const float ShownDecibels = 48;
    private const float NeedleFallPerSecond = 0.7f;
    private const int Crowd = 40;

    private AudioManager audio = null!;
    private InterfacePage? page;
    private Slider level = null!;
    private Slider voices = null!;
    private Label voicesText = null!;

    /// <summary>
    /// Build creates the page, so until the context has been handed over the scene counts as
    /// loading and Update returns at once.
    /// </summary>
    public override bool IsReady => page != null;

    public override int PictureFrame => 8;

    protected override void Build(Context context)
    {
        AddGround();
        audio = context.GetSharedObject<AudioManager>();
        page = new InterfacePage("Sound");
        SoundGroupsEntry[] groups = [.. context.content!.GetMap<SoundGroupsEntry>().Values];
        MusicEntry[] tracks = [.. context.content.GetMap<MusicEntry>().Values];

        AddButtons("Sound groups", [.. groups.Select(group => Choice(group.TechTitle, () => audio.PlaySound(new SoundArgs(group.Id))))]);
        AddButtons("Music",
        [
            .. tracks.Select(track => Choice(track.TechTitle, () => audio.PlayMusic(new SoundArgs(track.Id), transitionDuration: 2))),
            Choice("fade out", () => audio.StopMusic(2)),
            Choice("stop", () => audio.StopMusic(0)),
        ]);
        AddButtons("Ambient", [.. tracks.Select(track => Choice(track.TechTitle, () => audio.PlayAmbient(new SoundArgs(track.Id)))), Choice("stop", audio.StopAmbient)]);
        // This sheet uses the first group and the music at the end uses the first track, so the
        // content needs at least one of each.
        AddButtons($"Strain: {groups[0].TechTitle}",
        [
            Choice($"{Crowd} at once", () => PlayCrowd(groups[0])),
            Choice("loop", () => audio.PlaySound(new SoundArgs(groups[0].Id) { loop = true })),
            Choice("fade out", () => audio.StopSound(new SoundArgs(groups[0].Id) { transitionDuration = 2 })),
        ]);

        RectTransform sources = page.AddSheet("Sources");
        // The switch says whether the source is heard and the manager wants to know whether it is
        // mute, hence the negation.
        AddSource(sources, "Sounds", 150, volume => audio.SoundVolume = volume, isOn => audio.SoundMute = !isOn);
        AddSource(sources, "Music", 0, volume => audio.MusicVolume = volume, isOn => audio.MusicMute = !isOn);
        AddSource(sources, "Ambient", -150, volume => audio.AmbientVolume = volume, isOn => audio.AmbientMute = !isOn);
        AddMeters(page.AddSheet("Mixer"));

        audio.PlayMusic(new SoundArgs(tracks[0].Id), transitionDuration: 0);
    }

    protected override void Update()
    {
        if (page == null)
            return;
        page.Arrange();
        // Maps -48 to 0 dB onto 0 to 1: a level of 0.1 is -20 dB and gives about 0.58. Silence
        // gives minus infinity, which the Max below turns into a falling needle.
        float heard = 1 + 20 * MathF.Log10(AudioOutput.Level) / ShownDecibels;
        // The needle jumps up at once but takes about 1.4 s to fall from full to zero, so short
        // peaks can be seen. Unscaled time keeps it falling while the game's time stands still.
        level.Value = Math.Clamp(Math.Max(heard, level.Value - NeedleFallPerSecond * Time.UnscaledDeltaTime), 0, 1);
        voices.Value = (float)AudioOutput.VoicesInUse / AudioOutput.MostVoices;
    }

    private static (string Caption, Action Do) Choice(string? caption, Action action) => (caption ?? "", action);

    private void PlayCrowd(SoundGroupsEntry group)
    {
        for (int i = 0; i < Crowd; i++)
            audio.PlaySound(new SoundArgs(group.Id));
    }

    private void AddButtons(string title, (string Caption, Action Do)[] actions)
    {
        RectTransform area = page!.AddSheet(title);
        // Two buttons share a row and an odd count is rounded up: 5 actions make 3 rows at the
        // largest step of 130, 12 make 6 rows of about 73.
        float step = Math.Min(130, 440f / ((actions.Length + 1) / 2));
        foreach (var (index, (caption, action)) in actions.Index())
        {
            Button button = page.Button(caption, area, new(index % 2 == 0 ? -110 : 110, 220 - step * (index / 2 + 0.5f)), new(236, step + 8));
            button.SceneObject.GetComponentInChildren<Label>()!.FontSize = 31;
            button.Clicked += action;
        }
    }

    private void AddSource(RectTransform area, string name, float y, Action<float> setVolume, Action<bool> setOn)
    {
        page!.Text(name, area, new(0, y + 46), 32, Palette.Ink, Alignment.Left);
        // Both controls get their starting value before the handler is attached, so building the
        // page does not call the manager's setters.
        Slider volume = page.Slider($"{name} volume", area, new(-85, y - 20), width: 240);
        volume.Value = 1;
        volume.Changed += setVolume;
        Toggle toggle = page.Switch($"{name} switch", area, new(145, y - 20));
        toggle.IsOn = true;
        toggle.Changed += setOn;
    }

    private void AddMeters(RectTransform area)
    {
        page!.Text($"Level, from -{ShownDecibels} to 0 dB", area, new(0, 150), 32, Palette.Ink, Alignment.Left);
        level = page.Progress("Level", area, new(0, 90));
        voicesText = page.Text("No voice in use", area, new(0, -20), 32, Palette.Ink, Alignment.Left);
        voices = page.Progress("Voices", area, new(0, -80));
        // The text follows the bar's Changed event and so is rewritten only when the share of
        // voices changes. Until then the starting text stands.
        voices.Changed += _ => voicesText.Text = $"Voices in use: {AudioOutput.VoicesInUse} of {AudioOutput.MostVoices}";
    }
}
