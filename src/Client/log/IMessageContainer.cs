/// <summary>A log line as the sinks see it.</summary>
public interface IMessageContainer
{
    int category { get; }

    /// <summary>Stands behind the line on the console.</summary>
    string? stack { get; set; }

    MessageTimeFormat TimeFormat { get; set; }

    /// <summary>When the line was written, in ticks. Stands in front of it in files.</summary>
    long? moment { get; set; }

    /// <summary>Every sink calls it exactly once: after the last call the record serves another line.</summary>
    void Release();

    /// <summary>Writes the line with its moment and a line break.</summary>
    void Write(Stream stream);

    void Render();
}

public enum MessageTimeFormat
{
    NormalTime = 0,
    FullDate = 1,
    AbsoluteMilliseconds = 2,
}
