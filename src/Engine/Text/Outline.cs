namespace Quarn.Engine;

/// <summary>Draws an outline around the text of the label on the same object.</summary>
public sealed class Outline : Component
{
    [Stored] private Color color = Color.Black;
    [Stored] private float width = 0;

    public Color Color { get => color; set => Set(ref color, value); }

    /// <summary>The outline's width as a fraction of the font size. More than 0.16 has no further effect.</summary>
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
