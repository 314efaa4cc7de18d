/*
 * Exposes two volumes as settings that read and write the audio sources through AudioManager, so
 * no copy is kept here.
 */
using ObrelEngine.Utils;

namespace AudioModule.Settings;

[Id(AudioGameSettings.MusicVolume)]
public sealed class MusicVolume : AudioSetting<float>
{
    public override string Id => AudioGameSettings.MusicVolume;

    public override float DefaultValue => 1;

    protected override float GetValue() => audioManager_.MusicVolume;

    /// <summary>
    /// The ambient source has a separate volume, which this leaves unchanged.
    /// </summary>
    protected override void Apply(float value) => audioManager_.MusicVolume = value;
}

[Id(AudioGameSettings.SoundVolume)]
public sealed class SoundVolume : AudioSetting<float>
{
    public override string Id => AudioGameSettings.SoundVolume;

    public override float DefaultValue => 1;

    protected override float GetValue() => audioManager_.SoundVolume;

    /// <summary>
    /// Reaches only the shared source; sounds played with createSource ignore it.
    /// </summary>
    protected override void Apply(float value) => audioManager_.SoundVolume = value;
}
