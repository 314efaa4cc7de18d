namespace Pordex.Serialization;

/// <summary>One side of a stream: a parser or a composer, with the buffer it shares with its user.</summary>
public interface IExchanger
{
    StateBuffer? GetStateBuffer();

    void SetStateBuffer(StateBuffer? buffer);

    void SetStream(Stream? stream);

    /// <summary>Forgets the previous document.</summary>
    void Clear();
}
