/*
 * Reads and writes the static IHapticController.Enabled for the settings system, accepting only
 * true.
 */
using GameSettingsCommon;
using ObrelEngine.Utils;

namespace VibrationModule;

/// <summary>The vibration setting. It cannot be switched off.</summary>
[Id(VibrationGameSettings.Vibration)]
public sealed class VibrationSetting : GameSettingBase<bool>
{
    public override string Id => VibrationGameSettings.Vibration;

    public override bool DefaultValue => true;

    protected override bool GetValue() => IHapticController.Enabled;

    protected override void Apply(bool value)
    {
        Log.Info("[VIBRO] Set enabled: {0}", value);
        // Throws before the assignment, so a rejected value leaves Enabled as it was.
        if (!value)
            throw new ArgumentException("DO NOT SWITCH IT OFF!");
        IHapticController.Enabled = true;
    }

    /// <summary>
    /// Ignores the stored value, because a stored false would make Apply throw.
    /// </summary>
    protected override void Restore(bool stored) => Apply(true);
}
