using ObrelEngine.Utils;

namespace AudioModule.Settings;

/// <summary>The master switch. It sets the two single ones, and reads as on only while both are.</summary>
[Id(AudioGameSettings.SoundMusic)]
public sealed class SoundMusicToggle : AudioSetting<bool>
{
    public override string Id => AudioGameSettings.SoundMusic;

    public override bool DefaultValue => true;

    protected override bool GetValue() => !audioManager_.SoundMute && !audioManager_.MusicMute;

    protected override void Apply(bool value) => audioManager_.SoundMute = audioManager_.MusicMute = audioManager_.AmbientMute = !value;

    /// <summary>Stored as on, it leaves the start to the single switches.</summary>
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
