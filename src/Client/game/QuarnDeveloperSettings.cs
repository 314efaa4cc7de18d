/// <summary>
/// Holds global switches that are off by default; being static, they are shared by every context
/// and level.
/// </summary>
[DeveloperSettings(1000)]
public static class QuarnDeveloperSettings
{
    public static bool skipBuildingPhase;
    public static bool skipDefencePhase;
    public static bool buildAll;
    public static bool setResourcesX5;
    public static bool setQuarnScalePointsX3;
    public static bool turelsNotAttack;
    public static bool enemyNotAttack;
}
