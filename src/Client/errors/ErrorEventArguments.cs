namespace ExceptionsModule;

/// <summary>An error with its code, for events of plug-ins.</summary>
public sealed class ErrorEventArguments(string message, int errorCode = 0) : EventArgs
{
    public string Message = message;
    public int ErrorCode = errorCode;
    public bool handled;

    public override string ToString() => $"ErrorCode: {ErrorCode}, Message: {Message}, handled: {handled}";
}
