using ObrelEngine.Utils;

namespace AudioModule.Settings;

/// <summary>The on/off setting of one audio source, under the master switch <see cref="SoundMusicToggle"/>.</summary>
public abstract class SingleToggle : AudioSetting<bool>
{
    public override bool DefaultValue => true;

    protected override void OnChanged(bool value)
    {
        var master = FindSwitch(AudioGameSettings.SoundMusic);
        master?.AnnounceIfChanged();

        // A master that stayed stored as off would silence this source again at the next start.
        if (value)
            master?.Store(true);
    }
}

[Id(AudioGameSettings.MusicToggle)]
public sealed class MusicToggle : SingleToggle
{
    public override string Id => AudioGameSettings.MusicToggle;

    protected override bool GetValue() => !audioManager_.MusicMute;

    protected override void Apply(bool value) => audioManager_.MusicMute = !value;
}

[Id(AudioGameSettings.SoundToggle)]
public sealed class SoundToggle : SingleToggle
{
    public override string Id => AudioGameSettings.SoundToggle;

    protected override bool GetValue() => !audioManager_.SoundMute;

    protected override void Apply(bool value) => audioManager_.SoundMute = !value;
}
