using System.Numerics;

namespace SystemUI;

public enum MessageType
{
    /// <summary>Floats up from a point, one at a time.</summary>
    Info = 0,

    /// <summary>Rises in a stack with others.</summary>
    Warning = 1,
    Error = 2,
    TechnicalStatus = 3,

    /// <summary>Grows in the middle of the screen.</summary>
    Event = 4,
}

/// <summary>One message. What is left out is chosen by whoever shows it.</summary>
public sealed class MessageEventArguments(string message) : EventArgs
{
    public MessageType type;

    /// <summary>Where an info starts, in pixels.</summary>
    public Vector2? position;
    public bool isCritical;
    public float fontSize;
    public Color? color;

    /// <summary>Before a button of an error's dialog may be used.</summary>
    public int buttonDelay = -1;
    public string? description;
    public int exceptionId;
    public int viewMode;
    public string userId = "";

    /// <summary>Also goes into the log.</summary>
    public bool log;

    /// <summary>How far an info travels, in pixels.</summary>
    public Vector2? move;

    /// <summary>Of an info, in seconds.</summary>
    public float? duration;

    public string Message { get; } = message;
}
