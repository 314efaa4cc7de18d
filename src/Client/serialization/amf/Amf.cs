namespace Pordex.Serialization.Amf;

/// <summary>What the AMF3 parser and composer have in common.</summary>
public abstract class Amf : IExchanger
{
    /// <summary>The range of the format's integer type; other numbers are written as reals.</summary>
    public const int MaxInt = 268435455;

    /// <inheritdoc cref="MaxInt"/>
    public const int MinInt = -268435456;

    protected Stream? stream;
    protected StateBuffer? stateBuffer;

    protected Amf(Stream? stream)
    {
        this.stream = stream;
    }

    public virtual StateBuffer? GetStateBuffer() => stateBuffer;

    public virtual void SetStateBuffer(StateBuffer? buffer) => stateBuffer = buffer;

    public virtual void SetStream(Stream? stream) => this.stream = stream;

    public abstract void Clear();
}
