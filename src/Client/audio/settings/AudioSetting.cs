using GameSettingsCommon;

namespace AudioModule.Settings;

/// <summary>An option without a state of its own: its value is that of the sources.</summary>
public abstract class AudioSetting<T> : GameSettingBase<T>
{
    /// <summary>Not taken in OnInit: that doesn't run for an option without a row, which still has to answer.</summary>
    protected AudioManager audioManager_ => field ??= context_.GetSharedObject<AudioManager>();

    protected GameSettingBase<bool>? FindSwitch(string id) => context_.GetSharedObject<GameSettingsManager>().GetSetting<GameSettingBase<bool>>(id);
}
