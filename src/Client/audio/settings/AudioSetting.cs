using GameSettingsCommon;

namespace AudioModule.Settings;

/// <summary>Base of the audio settings. They keep no state of their own: the value is read from the audio sources.</summary>
public abstract class AudioSetting<T> : GameSettingBase<T>
{
    /// <summary>Looked up lazily and not in OnInit, which doesn't run for a setting without a row. Such a setting must still return its value.</summary>
    protected AudioManager audioManager_ => field ??= context_.GetSharedObject<AudioManager>();

    protected GameSettingBase<bool>? FindSwitch(string id) => context_.GetSharedObject<GameSettingsManager>().GetSetting<GameSettingBase<bool>>(id);
}
