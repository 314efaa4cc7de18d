namespace Quarn.Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

public delegate void LogReceiver(string text, string stack, LogKind kind);

/// <summary>The one place where every line ends, the client's own included.</summary>
public static class EngineConsole
{
    /// <summary>Raised inside the call, on the writing thread.</summary>
    public static event LogReceiver? Received;

    public static void Write(string text) => throw new NotImplementedException();

    public static void Warn(string text) => throw new NotImplementedException();

    public static void Error(string text) => throw new NotImplementedException();

    public static void Exception(Exception exception, EngineObject? context = null) => throw new NotImplementedException();
}
