/// <summary>Ids of the vibration module's game settings.</summary>
public static class VibrationGameSettings
{
    public const string Vibration = "vibration";
}
