namespace Pordex.Serialization.Json;

/// <summary>What the JSON parser and composer have in common.</summary>
public abstract class Json : IExchanger
{
    protected StateBuffer? stateBuffer;

    public virtual StateBuffer? GetStateBuffer() => stateBuffer;

    public virtual void SetStateBuffer(StateBuffer? buffer) => stateBuffer = buffer;

    public abstract void SetStream(Stream? stream);

    public abstract void Clear();
}
