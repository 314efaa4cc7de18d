namespace Quarn.Engine;

[Placeholder("interface")]
public abstract class Graphic : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>False unless somebody sets it, so that nothing invisible lies over a button by accident.</summary>
    public bool TakesPointer { get; set; }

    public Material? Material { get; set; }

    /// <summary>Asked only when the usual material has changed.</summary>
    protected virtual Material MaterialForDrawing(Material usual) => usual;
}
