using System.Diagnostics;

namespace SystemUI;

/// <summary>Measures how long the splash screen is visible at start-up.</summary>
public static class LoadingScreenObserver
{
    private static Stopwatch? stopwatch_;

    public static void StartTimer() => stopwatch_ = Stopwatch.StartNew();

    /// <summary>Writes the time into the log, once for each start.</summary>
    public static void StopStopTimer()
    {
        if (stopwatch_ is null)
            return;
        var line = FormattableString.Invariant($"Splash screen was visible for {stopwatch_.Elapsed.TotalSeconds:F1}");
        stopwatch_ = null;
        if (Log.hasConsoleTarget)
            Log.Info(line);
        else
            EngineConsole.Write(line);
    }

    [ResetsStatics]
    private static void ResetStatics() => stopwatch_ = null;
}
