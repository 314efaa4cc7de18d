namespace Pordex.Serialization;

/// <summary>Base of parsers and composers, with the buffer through which they exchange keys and values with their caller.</summary>
public interface IExchanger
{
    StateBuffer? GetStateBuffer();

    void SetStateBuffer(StateBuffer? buffer);

    void SetStream(Stream? stream);

    /// <summary>Resets the state left by the previous document.</summary>
    void Clear();
}
