/// <summary>The version to play with is known, and where its files are.</summary>
public sealed class VersionLoaded : LoggedGlobalEvent;

/// <summary><see cref="ObrelEngine.VersionModel.VersionInfo"/> has been replaced by a newly parsed one.</summary>
public sealed class VersionInfoParseCompleted : GlobalEvent;

/// <summary>The server requires a newer build of the game.</summary>
public sealed class ReportNewVersionInfo : LoggedGlobalEvent;

/// <summary>The server is closed for maintenance.</summary>
public sealed class MaintenanceDetected : LoggedGlobalEvent
{
    /// <summary>Testers may go on, with <see cref="testModeCallback"/>.</summary>
    public static bool testMode;
    public static Action? testModeCallback;

    [ResetsStatics]
    private static void ResetStatics() => (testMode, testModeCallback) = (false, null);
}
