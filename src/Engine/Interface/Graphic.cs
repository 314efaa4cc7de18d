using System.Numerics;

namespace Quarn.Engine;

/// <summary>Something visible on a canvas. It builds its quads when it has changed; its canvas moves, tints and clips them.</summary>
[Placeholder("interface")]
public abstract class Graphic : Component
{
    [Stored] private Color color = Color.White;
    [Stored] private bool takesPointer = false;
    [Stored] private Material? material = null;

    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            ContentChanged();
        }
    }

    /// <summary>False unless somebody sets it, so that nothing invisible lies over a button by accident.</summary>
    public bool TakesPointer { get => takesPointer; set => takesPointer = value; }

    public Material? Material
    {
        get => material;
        set
        {
            material = value;
            ContentChanged();
        }
    }

    /// <summary>True for graphics that also draw without a canvas, through a renderer that is added to their object.</summary>
    internal virtual bool DrawsInWorld => false;

    /// <summary>Asked only when the usual material has changed.</summary>
    protected virtual Material MaterialForDrawing(Material usual) => usual;

    /// <summary>
    /// Writes the graphic's quads: positions in reference units seen from the node's pivot, z 0, the graphic's own colour and alpha, no stencil.
    /// Called after <see cref="ContentChanged"/> and when the rectangle has another size, not in each frame.
    /// </summary>
    /// <param name="area">The rectangle as seen from the pivot; empty for a label that stands in the world.</param>
    internal virtual void Build(QuadList target, Rect area) { }

    /// <summary>
    /// The size that layout groups give to this graphic, in reference units; none keeps the element's own size.
    /// </summary>
    /// <param name="width">The present width, for text that wraps.</param>
    internal virtual Vector2? PreferredSize(float width) => null;

    /// <summary>The quads must be built anew before they are drawn again.</summary>
    internal void ContentChanged() { }

    /// <summary>The preferred size may differ now, so the groups above must place their children anew. Includes <see cref="ContentChanged"/>.</summary>
    internal void PreferredSizeChanged() => ContentChanged();

    /// <summary>What to pass to the list: the own material or, without one, the usual one, after <see cref="MaterialForDrawing"/>.</summary>
    internal Material DrawnMaterial(Material usual) => MaterialForDrawing(material ?? usual);
}
