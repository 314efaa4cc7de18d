namespace ObrelEngine;

/// <summary>Which deploy is played, and what the version server said last. Lives in the root context.</summary>
public sealed class VersionModel : SharedObjectWithDisposeFlagCheck
{
    public static string? PatchUrl;
    public static string[]? PatchHostings;
    public static string? PatchVersion;

    /// <summary>The version of this build, as players see it.</summary>
    public static string? buildVersion;

    /// <summary>The deploy version to load.</summary>
    public string? deployVersion;
    public string? remoteNewestVersion;
    public string? remoteCriticalVersion;

    /// <summary>Stays set until the game starts anew.</summary>
    public bool maintenanceDetected;

    /// <inheritdoc cref="maintenanceDetected"/>
    public bool maintenanceTestDetected;
    public bool newClientVersionDetected;
    public string? newVersionUrl;
    public string? rateUrlPath;

    /// <summary>Base addresses of all files that are not in the package.</summary>
    public string[] contentUrls = [];
    public string? apiUrl;

    public ContentVersionInfo? VersionInfo { get; private set; }

    /// <summary>The version to show: that of the patch, if there is one.</summary>
    public static string? GetVersion(string? deployVersion) => string.IsNullOrEmpty(PatchVersion) ? deployVersion : PatchVersion;

    public void SetVersionInfo(ContentVersionInfo info)
    {
        VersionInfo = info;
        context.InvokeEventInChildren<VersionInfoParseCompleted>();
    }

    public void ReportMaintenance(bool testMode, Action? callback)
    {
        MaintenanceDetected.testMode = testMode;
        MaintenanceDetected.testModeCallback = callback;
        context.events.Invoke<MaintenanceDetected>();
    }

    public void ReportNewVersion() => context.events.Invoke<ReportNewVersionInfo>();

    protected override void Initialize() => buildVersion = VersionUtil.GetThreePartsVersion(Resources.LoadText("version") ?? "");

    [ResetsStatics]
    private static void ResetStatics()
    {
        PatchUrl = PatchVersion = buildVersion = null;
        PatchHostings = null;
    }
}
