/// <summary>A log line as the sinks see it.</summary>
public interface IMessageContainer
{
    int category { get; }

    /// <summary>The stack trace, shown after the line on the console.</summary>
    string? stack { get; set; }

    MessageTimeFormat TimeFormat { get; set; }

    /// <summary>The line's timestamp in ticks, written in front of it in files.</summary>
    long? moment { get; set; }

    /// <summary>Every sink calls it exactly once: after the last call the record returns to its pool.</summary>
    void Release();

    /// <summary>Writes the line with its timestamp and a line break.</summary>
    void Write(Stream stream);

    void Render();
}

public enum MessageTimeFormat
{
    NormalTime = 0,
    FullDate = 1,
    AbsoluteMilliseconds = 2,
}
