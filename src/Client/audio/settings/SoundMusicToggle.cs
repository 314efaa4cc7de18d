using ObrelEngine.Utils;

namespace AudioModule.Settings;

/// <summary>The master switch. It sets both the music and the sound toggle, and reads as on only while both are on.</summary>
[Id(AudioGameSettings.SoundMusic)]
public sealed class SoundMusicToggle : AudioSetting<bool>
{
    public override string Id => AudioGameSettings.SoundMusic;

    public override bool DefaultValue => true;

    protected override bool GetValue() => !audioManager_.SoundMute && !audioManager_.MusicMute;

    protected override void Apply(bool value) => audioManager_.SoundMute = audioManager_.MusicMute = audioManager_.AmbientMute = !value;

    /// <summary>Applies only a stored "off". With a stored "on", the individual toggles decide the state at start-up.</summary>
    protected override void Restore(bool stored)
    {
        if (!stored)
            Apply(false);
    }

    protected override void OnChanged(bool value)
    {
        foreach (var id in (ReadOnlySpan<string>)[AudioGameSettings.MusicToggle, AudioGameSettings.SoundToggle])
        {
            var single = FindSwitch(id);
            single?.AnnounceIfChanged();
            single?.Store(value);
        }
    }
}
