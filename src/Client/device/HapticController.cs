/*
 * Turns a vibration preset into a rumble strength and duration. Requests normally come through
 * IHapticController.Vibrate, which throttles them with LastVibrationTimes, checks Enabled and then
 * calls ActuallyVibrate. PlayTestVibration goes straight to Play, past both checks. Enabled is
 * static, so all controllers share it.
 */
using ObrelEngine.Utils;

/// <summary>Plays vibrations as gamepad rumble. Without a gamepad, nothing happens.</summary>
public sealed class HapticController : ContextInstance, IHapticController
{
    public Dictionary<PresetType, float> LastVibrationTimes { get; set; } = new(Enum.GetValues<PresetType>().Length);

    public static PresetType GetPresetType(PresetType preset) => Enum.IsDefined(preset) ? preset : PresetType.None;

    [DebugMethod]
    public static void PlayTestVibration(int presetNumber) => Play((PresetType)presetNumber);

    public void ActuallyVibrate(PresetType presetType) => Play(GetPresetType(presetType));

    private static void Play(PresetType preset)
    {
        // The soft presets rise by 0.03 a step: with consecutive enum values, Soft12 gets 0.2 +
        // 0.03 * 11 = 0.53.
        var (strength, milliseconds) = preset switch
        {
            PresetType.Selection => (0.3f, 40),
            PresetType.Success => (0.6f, 200),
            PresetType.Warning => (0.75f, 280),
            PresetType.Failure => (1, 450),
            PresetType.LightImpact => (0.3f, 60),
            PresetType.MediumImpact => (0.6f, 90),
            PresetType.HeavyImpact => (1, 160),
            PresetType.RigidImpact => (1, 50),
            PresetType.SoftImpact => (0.25f, 160),
            >= PresetType.Soft1 and <= PresetType.Soft12 => (0.2f + 0.03f * (preset - PresetType.Soft1), 80),
            _ => (0, 0),
        };
        // A preset without an entry has 0 ms and is skipped. Rumble receives seconds, so 40 ms
        // becomes 0.04.
        if (milliseconds > 0)
            Input.Rumble(strength, milliseconds / 1000f);
    }

    [ResetsStatics]
    private static void ResetStatics() => IHapticController.Enabled = false;
}
