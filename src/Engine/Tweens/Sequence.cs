namespace Quarn.Engine;

/// <summary>Tweens, pauses and callbacks on one time line.</summary>
[Placeholder("tweens")]
public sealed class Sequence : Tween
{
    public Sequence(object? target = null) { }

    public Sequence Append(Tween item) => this;

    /// <summary>Starts with the last appended item.</summary>
    public Sequence Join(Tween item) => this;

    public Sequence Insert(float at, Tween item) => this;

    public Sequence AppendInterval(float seconds) => this;

    public Sequence PrependInterval(float seconds) => this;

    public Sequence AppendCallback(Action action) => this;

    public Sequence InsertCallback(float at, Action action) => this;
}
