/// <summary>
/// Holds two process-wide switches, both false until some code sets them.
/// </summary>
[DeveloperSettings(1000)]
public static class FxDeveloperSettings
{
    public static bool disabledCollisions;
    public static bool disabledLogicFx;
}
