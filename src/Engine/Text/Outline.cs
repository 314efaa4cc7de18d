namespace Quarn.Engine;

/// <summary>Stands beside a label.</summary>
public sealed class Outline : Component
{
    [Stored] private Color color = Color.Black;
    [Stored] private float width = 0;

    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>As a share of the font size; up to 0.16 shows.</summary>
    public float Width { get => width; set => Set(ref width, value); }

    internal override void Entered() => ShowOnLabel();

    internal override void Left() => ShowOnLabel();

    private void Set<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        ShowOnLabel();
    }

    private void ShowOnLabel() => Owner.GetComponent<Label>()?.ContentChanged();
}
