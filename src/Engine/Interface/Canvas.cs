using System.Numerics;

namespace Quarn.Engine;

public enum Alignment { UpperLeft, Upper, UpperRight, Left, Center, Right, LowerLeft, Lower, LowerRight }

public enum CanvasSpace { Screen, World }

/// <summary>
/// Draws the graphics below it, over the whole screen or where its object stands in the world.
/// A canvas inside a screen canvas is placed like any element, but drawn in its own order and not clipped by what it stands in.
/// </summary>
public sealed class Canvas : Component
{
    [Stored] private CanvasSpace space = CanvasSpace.Screen;
    [Stored] private int sortingOrder = 0;

    private CanvasContents? contents;
    private float scaleFactor;

    public CanvasSpace Space
    {
        get => space;
        set
        {
            if (space == value)
                return;
            space = value;
            Refresh();
        }
    }

    /// <summary>The drawing order: higher canvases lie over lower ones; among equals, newer over older.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            if (sortingOrder == value)
                return;
            sortingOrder = value;
            Refresh();
        }
    }

    /// <summary>Pixels for each reference unit.</summary>
    public float ScaleFactor
    {
        get
        {
            if (!IsTop)
                return Node.RootCanvas?.ScaleFactor ?? 1;
            if (space == CanvasSpace.World)
                return 1;
            InterfaceLayout.Settle();
            return scaleFactor > 0 ? scaleFactor : scaleFactor = Owner.GetComponent<CanvasScaler>()?.Factor(PixelSize) ?? 1;
        }
    }

    internal RectTransform Node => (RectTransform)Transform;

    internal Vector2 PixelSize => new(Screen.Width, Screen.Height);

    /// <summary>The screen in reference units.</summary>
    internal Vector2 ScreenSize => PixelSize / ScaleFactor;

    internal CanvasContents Contents => contents ??= new CanvasContents(this);

    /// <summary>
    /// True for a canvas that is drawn on the screen with a sorting order of its own. Inside a world canvas, other canvases are mere elements.
    /// </summary>
    internal bool IsScreenLayer => Node.RootCanvas is { Space: CanvasSpace.Screen };

    internal bool IsWorldLayer => IsTop && space == CanvasSpace.World;

    private bool IsTop => Transform.ParentNode is not RectTransform;

    /// <summary>A hit test: the topmost active element at this pixel that takes the pointer, or null.</summary>
    public static SceneObject? ElementAt(Vector2 pixel) => PointerEvents.HitTest(pixel)?.Owner;

    internal override void Entered()
    {
        if (!RectTransform.IsRequiredBy(this))
            return;
        scaleFactor = 0;
        Refresh();
    }

    internal override void Left() => InterfaceLayout.StructureChanged();

    /// <summary>Called when the screen size or the scaler has changed.</summary>
    internal void Resized()
    {
        scaleFactor = 0;
        Node.SizeChanged();
    }

    private void Refresh()
    {
        if (!IsRunning)
            return;
        InterfaceLayout.StructureChanged();
        Node.SizeChanged();
        QuadRenderer? renderer = Owner.GetComponent<QuadRenderer>();
        if (IsWorldLayer)
        {
            renderer ??= Owner.AddComponent<QuadRenderer>();
            renderer.DrawFrom(() => Contents.Quads);
            renderer.SortingOrder = sortingOrder;
        }

        if (renderer != null)
            renderer.Enabled = IsWorldLayer;
    }
}
