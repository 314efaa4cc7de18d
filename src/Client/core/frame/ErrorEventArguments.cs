namespace ObrelEngine.Infrastructure;

/// <summary>The arguments of an error event: a message and a code.</summary>
public sealed class ErrorEventArguments(string message, int errorCode = 0) : EventArgs
{
    public bool handled;

    public string Message { get; } = message;

    public int ErrorCode { get; } = errorCode;

    public override string ToString() => $"ErrorCode: {ErrorCode}, Message: {Message}, handled: {handled}";
}
