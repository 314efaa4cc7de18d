namespace Quarn.Engine;

public readonly record struct CornerColors(Color UpperLeft, Color UpperRight, Color LowerLeft, Color LowerRight);

/// <summary>Text, on a canvas or standing in the world.</summary>
[Placeholder("text")]
public sealed class Label : Graphic
{
    public string Text { get; set; } = "";

    public Font? Font { get; set; }

    public float FontSize { get; set; } = 36;

    public Alignment Alignment { get; set; }

    public bool Wraps { get; set; }

    /// <summary>Spans each character.</summary>
    public CornerColors Gradient { get; set; } = new(Color.White, Color.White, Color.White, Color.White);

    /// <summary>Always of the present text.</summary>
    public float PreferredWidth => 0;

    public float PreferredHeight => 0;
}

/// <summary>Stands beside a label.</summary>
[Placeholder("text")]
public sealed class Outline : Component
{
    public Color Color { get; set; } = Color.Black;

    /// <summary>As a share of the font size.</summary>
    public float Width { get; set; }
}
