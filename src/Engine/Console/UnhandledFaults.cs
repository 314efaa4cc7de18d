/*
 * Routes process-wide faults to EngineConsole from construction until Dispose, which unsubscribes
 * and puts back the trace listeners found at the start.
 */
using System.Diagnostics;

namespace Quarn.Engine;

/// <summary>Logs unhandled exceptions of any thread, and failed asserts, to the console. Lives as long as its host.</summary>
internal sealed class UnhandledFaults : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this copy is taken before Clear
    /// empties the list.
    /// </summary>
    private readonly TraceListener[] othersListeners = [.. Trace.Listeners.Cast<TraceListener>()];

    public UnhandledFaults()
    {
        Trace.Listeners.Clear();
        Trace.Listeners.Add(new FailedAsserts());
        AppDomain.CurrentDomain.UnhandledException += OnUnhandled;
        TaskScheduler.UnobservedTaskException += OnUnobserved;
    }

    public void Dispose()
    {
        Trace.Listeners.Clear();
        Trace.Listeners.AddRange(othersListeners);
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandled;
        TaskScheduler.UnobservedTaskException -= OnUnobserved;
    }

    private static void OnUnhandled(object sender, UnhandledExceptionEventArgs fault)
    {
        if (fault.ExceptionObject is Exception exception)
            EngineConsole.Exception(exception);
    }

    private static void OnUnobserved(object? sender, UnobservedTaskExceptionEventArgs fault)
    {
        // Logs each cause by itself instead of the AggregateException around them. The event is
        // raised once the faulted task is garbage collected, which may be long after the fault.
        foreach (var exception in fault.Exception.InnerExceptions)
            EngineConsole.Exception(exception);
        fault.SetObserved();
    }
}
