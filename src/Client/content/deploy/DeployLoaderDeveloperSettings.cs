namespace ObrelEngine;

[DeveloperSettings(1000)]
public static class DeployLoaderDeveloperSettings
{
    public static bool skipServerMaintenanceCheckInEditor;
    public static bool debugServerMaintenance;
    public static bool debugServerTestMaintenance;

    /// <summary>Load the newest deploy of this device and never ask a server.</summary>
    public static bool offlineDeploy;

    /// <summary>Play with the deploy of this device and look for any newer one meanwhile.</summary>
    public static bool lazyOnline;

    /// <summary>Load the version that the preferences name.</summary>
    public static bool useLocalDeployVersion;

    /// <summary>Parse the tables on a background thread.</summary>
    public static bool asyncDeployParsing;
    public static bool syncDeployParsing;

    /// <summary>Behave as if there were no network.</summary>
    public static bool internetNotReachable;

    /// <summary>As <see cref="lazyOnline"/>, but only a version that the server requires counts.</summary>
    public static bool lazyOnlineCritOnly;

    /// <summary>Look for a newer deploy after 10 seconds instead of 10 minutes.</summary>
    public static bool OftenCheck;
}
