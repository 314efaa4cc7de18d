namespace ExceptionsModule;

/// <summary>
/// Turns the errors and warnings on the engine's console into reports: unhandled exceptions from a callback, a routine or a task. Lines
/// that the log itself writes there are ignored.
/// </summary>
public sealed class UnhandledErrorReporter : SharedObjectWithDisposeFlagCheck
{
    private const string OutOfMemory = "Could not allocate memory: System out of memory!";

    /// <summary>Notices of plug-ins that nobody can do anything about.</summary>
    private static readonly string[] ignored_ =
    [
        "Creating new PlayGamesPlatform",
        "Android Play Services: Player authentication failed, code:Authentication canceled",
        "Facebook: Login error ",
        "Unavailable product",
        "Material BlowMaterial doesn't have _Stencil property",
        "Curl error 65",
        "This can sometimes happen directly after destroying a webview. In that case, it is benign and this message can be ignored.",
    ];

    /// <summary>Messages about a missing connection, which are logged but are no error of ours.</summary>
    private static readonly string[] network_ =
    [
        "Unable to resolve host",
        "java.net.UnknownHostException",
        "No address associated with hostname",
        "java.net.ConnectException",
        "java.net.SocketException",
        "unexpected end of stream",
        "SSLHandshakeException",
        "java.io.InterruptedIOException: thread interrupted",
        "java.io.IOException: unexpected end of stream",
        "Failed to connect to",
    ];

    private ErrorSender sender_ = null!;

    protected override void Initialize()
    {
        sender_ = GetSharedObject<ErrorSender>();
        EngineConsole.Received += Receive;
    }

    protected override void DisposeIfInitialized() => EngineConsole.Received -= Receive;

    private static bool ContainsAny(string text, string[] parts) =>
        Array.Exists(parts, part => text.Contains(part, StringComparison.Ordinal));

    private static string GetStack(string text)
    {
        try
        {
            return CompileConstants.RELEASE ? StackTraceUtils.GetBasicStack() : StackTraceUtils.GetExtendedStack(0);
        }
        catch (Exception failure)
        {
            Log.Error("Exception getting stacktrace for log:{0} with ex:{1}", text, failure);
            return "";
        }
    }

    /// <summary>Runs on the thread that wrote the line.</summary>
    private void Receive(string text, string stack, LogKind kind)
    {
        if (kind == LogKind.Log || Log.Processing || ContainsAny(text, ignored_))
            return;

        if (stack.Length == 0)
            stack = GetStack(text);
        var isWarning = kind == LogKind.Warning;
        var key = text.Contains(OutOfMemory, StringComparison.Ordinal) ? ExcMap.OUT_OF_MEMORY
            : isWarning ? ExcMap.UNHANDLED_ENGINE_WARNING
            : ExcMap.UNHANDLED_ENGINE_ERROR;
        var report = new ExceptionArgs(key) { attachLog = true, resultTitle = text, resultMessage = stack };

        const string format = "{0} logString:{1} logType:{2} stacktrace:{3}";
        if (isWarning)
            Log.Warning(format, report, text, kind, stack);
        else
            Log.Error(format, report, text, kind, stack);

        if (ContainsAny(text, network_))
            return;
        if (MainThread.IsCurrent)
            Send(report);
        else
            MainThread.Post(() => Send(report));
    }

    private void Send(ExceptionArgs report)
    {
        if (Disposed)
            return;
        report.exceptionEntry = context.content.GetExceptions()?.FindByTitle(report.key);
        sender_.TryReport(report);
    }
}
