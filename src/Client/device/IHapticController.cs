using Haptics;

public interface IHapticController : IContextInstance
{
    /// <summary>Whether vibration is on. Follows the setting "vibration".</summary>
    static bool Enabled { get; set; }

    /// <summary>The game time of each preset's last request that was not throttled.</summary>
    Dictionary<PresetType, float> LastVibrationTimes { get; set; }

    /// <param name="timeFromLastVibration">Seconds of the game's time that must have passed since this preset was last asked for.</param>
    void Vibrate(PresetType presetType, float timeFromLastVibration)
    {
        if (HapticsDeveloperSettings.log)
            Log.Info("[Haptics] Playing {0}", presetType);

        var now = (float)Time.Elapsed;
        if (timeFromLastVibration != 0 && LastVibrationTimes.TryGetValue(presetType, out var last) && now < last + timeFromLastVibration)
            return;
        LastVibrationTimes[presetType] = now;
        if (Enabled)
            ActuallyVibrate(presetType);
    }

    void ActuallyVibrate(PresetType presetType);
}
