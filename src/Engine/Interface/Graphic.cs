using System.Numerics;

namespace Quarn.Engine;

/// <summary>Something visible on a canvas. It builds its quads when it has changed; its canvas moves, tints and clips them.</summary>
public abstract class Graphic : Component
{
    /// <summary>Font size 1 is a tenth of a world unit for text that stands in the world by itself.</summary>
    private const float WorldUnitsPerUnit = 0.1f;

    [Stored] private Color color = Color.White;
    [Stored] private bool takesPointer = false;
    [Stored] private Material? material = null;

    private readonly QuadList quads = new();
    private Material? usualMaterial;
    private Material? drawnMaterial;
    private Color tint = Color.White;
    private Rect builtArea;
    private float builtScale;
    private int builtVersion = -1;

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

    /// <summary>Whether pointer hit tests find the graphic. False by default, so that nothing invisible blocks a button by accident.</summary>
    public bool TakesPointer { get => takesPointer; set => takesPointer = value; }

    /// <summary>A custom material; null uses the default one.</summary>
    public Material? Material
    {
        get => material.OrNone();
        set
        {
            if (material == value)
                return;
            material = value;
            ContentChanged();
        }
    }

    /// <summary>True for graphics that also draw without a canvas, through a renderer that is added to their object.</summary>
    internal virtual bool DrawsInWorld => false;

    /// <summary>Rises with each change of the content.</summary>
    internal int ContentVersion { get; private set; }

    /// <summary>The bounds of the quads that were built last, which for text may exceed the rectangle.</summary>
    internal Rect BuiltExtent { get; private set; }

    /// <summary>A colour that a control multiplies in, without overwriting the graphic's own.</summary>
    internal Color Tint
    {
        get => tint;
        set
        {
            if (tint == value)
                return;
            tint = value;
            ContentChanged();
        }
    }

    /// <summary>
    /// Lets a subclass replace the material. Called only when that has changed. A copy that is made here belongs to the graphic, which destroys it.
    /// </summary>
    protected virtual Material MaterialForDrawing(Material usual) => usual;

    /// <summary>
    /// Writes the graphic's quads: positions in reference units seen from the node's pivot, z 0, the graphic's own colour and alpha, no stencil.
    /// Called after <see cref="ContentChanged"/> and when the rectangle has another size, not in each frame.
    /// </summary>
    /// <param name="area">The rectangle as seen from the pivot; empty for a label that stands in the world.</param>
    internal virtual void Build(QuadList target, Rect area) { }

    /// <summary>The size that layout groups give to this graphic, in reference units; null keeps the element's own size.</summary>
    /// <param name="width">The present width, for text that wraps.</param>
    internal virtual Vector2? PreferredSize(float width) => null;

    /// <summary>Marks the quads as dirty: they are rebuilt before they are drawn again.</summary>
    internal void ContentChanged() => ContentVersion++;

    /// <summary>The preferred size may differ now, so the groups above must place their children anew. Includes <see cref="ContentChanged"/>.</summary>
    internal void PreferredSizeChanged()
    {
        ContentChanged();

        // Disabled ones count as well: they keep their room in the row.
        if (IsAwake && this.Exists())
            (Owner.Transform.ParentNode as RectTransform)?.RequestLayout();
    }

    /// <summary>The material to draw with: the graphic's own or else the default one, after <see cref="MaterialForDrawing"/>.</summary>
    internal Material DrawnMaterial(Material usual)
    {
        usual = material.OrNone() ?? usual;
        if (usual == usualMaterial && drawnMaterial.Exists())
            return drawnMaterial;
        DropCopy();
        usualMaterial = usual;
        return drawnMaterial = MaterialForDrawing(usual);
    }

    /// <summary>The cached quads, rebuilt only if something has changed.</summary>
    /// <param name="scale">The size of a reference unit: a label may move between a canvas and the world.</param>
    internal QuadList BuiltQuads(Rect area, float scale = 1)
    {
        if (builtVersion == ContentVersion && builtArea == area && builtScale == scale)
            return quads;
        (builtVersion, builtArea, builtScale) = (ContentVersion, area, scale);
        quads.Clear();
        Build(quads, area);
        if (scale != 1)
            quads.Scale(scale);
        BuiltExtent = quads.Extent;
        return quads;
    }

    internal override void Entered()
    {
        InterfaceLayout.StructureChanged();
        if (DrawsInWorld)
            FindPlace();
    }

    internal override void Left()
    {
        InterfaceLayout.StructureChanged();
        if (DrawsInWorld && Owner.GetComponent<QuadRenderer>() is { } renderer)
            renderer.Enabled = false;
    }

    internal override void Removed() => DropCopy();

    internal override void ParentChanged()
    {
        if (DrawsInWorld && IsRunning)
            FindPlace();
    }

    private void DropCopy()
    {
        if (drawnMaterial != usualMaterial)
            Destroy(drawnMaterial);
        (usualMaterial, drawnMaterial) = (null, null);
    }

    /// <summary>Decides who draws the graphic: its canvas if it has one, else a renderer on its own object.</summary>
    private void FindPlace()
    {
        bool isFree = Owner.GetComponentInParent<Canvas>() == null;
        QuadRenderer? renderer = Owner.GetComponent<QuadRenderer>();
        if (isFree)
        {
            renderer ??= Owner.AddComponent<QuadRenderer>();
            renderer.DrawFrom(WorldQuads);
        }

        if (renderer != null)
            renderer.Enabled = isFree;
    }

    private QuadList WorldQuads() => BuiltQuads(Owner.Transform is RectTransform node ? node.LocalRect : default, WorldUnitsPerUnit);
}
