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

/// <summary>One message for the player. The presenter chooses defaults for the fields that are not set.</summary>
public sealed class MessageEventArguments(string message) : EventArgs
{
    public MessageType type;

    /// <summary>Where an info starts, in pixels.</summary>
    public Vector2? position;
    public bool isCritical;
    public float fontSize;
    public Color? color;

    /// <summary>The delay before a button of an error's dialog may be used.</summary>
    public int buttonDelay = -1;
    public string? description;
    public int exceptionId;
    public int viewMode;
    public string userId = "";

    /// <summary>When true, the message is also logged.</summary>
    public bool log;

    /// <summary>How far an info travels, in pixels.</summary>
    public Vector2? move;

    /// <summary>How long an info message is shown, in seconds.</summary>
    public float? duration;

    public string Message { get; } = message;
}
