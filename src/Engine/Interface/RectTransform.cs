using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Places a UI element in its parent's rectangle. Positions are pixels, sizes are reference units. Its size is computed from the parents at each
/// read, so nothing has to be notified when one of them changes.
/// </summary>
public class RectTransform : Transform
{
    [Stored] private Vector2 anchorMin = new(0.5f);
    [Stored] private Vector2 anchorMax = new(0.5f);
    [Stored] private Vector2 pivot = new(0.5f);
    [Stored] private Vector2 anchoredPosition = default;
    [Stored] private Vector2 sizeDelta = new(100);

    private Canvas? canvas;
    private Vector2 contentShift;

    /// <summary>Lower left corner of the anchors, as a fraction of the parent's rectangle. Where the two corners differ, the element stretches.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => SetSizing(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => SetSizing(ref anchorMax, value); }

    /// <summary>The point of the element's rectangle that is positioned, and around which it rotates and scales.</summary>
    public Vector2 Pivot { get => pivot; set => SetSizing(ref pivot, value); }

    /// <summary>The offset of the pivot from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            InterfaceLayout.Settle();
            return anchoredPosition;
        }

        set
        {
            RequireFinite(value);
            if (anchoredPosition == value)
                return;
            anchoredPosition = value;
            PlacementChanged();
            TellParent();
        }
    }

    /// <summary>The size minus the distance between the anchors: simply the size where the element does not stretch.</summary>
    public Vector2 SizeDelta
    {
        get
        {
            InterfaceLayout.Settle();
            return sizeDelta;
        }

        set => SetSizing(ref sizeDelta, value);
    }

    /// <summary>The element's rectangle in reference units, relative to the pivot.</summary>
    public Rect Rect
    {
        get
        {
            ThrowIfDestroyed();
            InterfaceLayout.Settle();
            return LocalRect;
        }
    }

    /// <summary>The element's bounds in screen pixels. For an element in the world, as the main camera sees it.</summary>
    public Rect PixelRect
    {
        get
        {
            Rect local = Rect;
            Camera? camera = RootCanvas is { Space: CanvasSpace.World } ? Camera.Main : null;
            Matrix4x4 placement = LocalToWorld;
            var min = new Vector2(float.PositiveInfinity);
            var max = new Vector2(float.NegativeInfinity);
            for (int corner = 0; corner < 4; corner++)
            {
                var point = new Vector3((corner & 1) == 0 ? local.X : local.Right, (corner & 2) == 0 ? local.Y : local.Top, 0);
                point = Vector3.Transform(point, placement);
                if (camera != null)
                    point = camera.WorldToScreen(point);
                min = Vector2.Min(min, point.AsVector2());
                max = Vector2.Max(max, point.AsVector2());
            }

            return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        }
    }

    /// <summary>The component that arranges the children; it is notified of every change that concerns it.</summary>
    internal ILayoutDriver? Driver { get; set; }

    /// <summary>Moves all children without touching their own values, as a pressed button does with its caption.</summary>
    internal Vector2 ContentShift
    {
        get => contentShift;
        set
        {
            if (contentShift == value)
                return;
            contentShift = value;
            PlacementChanged();
        }
    }

    internal Rect LocalRect
    {
        get
        {
            Vector2 size = Size;
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    internal Vector2 Size =>
        ParentNode is RectTransform parent ? (anchorMax - anchorMin) * parent.Size + sizeDelta
        : ScreenCanvas is { } screen ? screen.ScreenSize
        : sizeDelta;

    /// <summary>The canvas at the top of this hierarchy.</summary>
    internal Canvas? RootCanvas
    {
        get
        {
            RectTransform top = this;
            while (top.ParentNode is RectTransform parent)
                top = parent;
            return top.OwnCanvas;
        }
    }

    // The part of each axis that stretches.
    private Vector2 Span => anchorMax - anchorMin;

    private Canvas? OwnCanvas => canvas.Exists() ? canvas : canvas = Owner.GetComponent<Canvas>();

    // Only at the top of a hierarchy: a canvas inside another one is placed like any element.
    private Canvas? ScreenCanvas => ParentNode is not RectTransform && OwnCanvas is { Space: CanvasSpace.Screen } screen ? screen : null;

    private protected override Vector3 LocalPlace
    {
        get
        {
            InterfaceLayout.Settle();
            float depth = base.LocalPlace.Z;
            if (ScreenCanvas is { } screen)
                return new Vector3(pivot * screen.PixelSize, depth);
            return new Vector3(Anchor + anchoredPosition, depth);
        }

        set
        {
            anchoredPosition = value.AsVector2() - Anchor;
            base.LocalPlace = value;
            TellParent();
        }
    }

    private Vector2 AnchorInParent => ParentNode is RectTransform parent ? (anchorMin + Span * pivot) * parent.Size : default;

    /// <summary>Where the pivot stands in the parent while the anchored position is zero.</summary>
    private Vector2 Anchor
    {
        get
        {
            if (ParentNode is not RectTransform parent)
                return default;
            Rect area = parent.LocalRect;
            return new Vector2(area.X, area.Y) + AnchorInParent + parent.contentShift;
        }
    }

    public void SetWidth(float width) => SetLength(0, width);

    public void SetHeight(float height) => SetLength(1, height);

    /// <summary>
    /// Checks that a component has a rect transform. If not, it logs an error, disables the component and returns false: one wrong object in a scene
    /// must not stop the layout of all others.
    /// </summary>
    internal static bool IsRequiredBy(Component component)
    {
        if (component.Transform is RectTransform)
            return true;
        EngineConsole.Error($"{component.Description} needs a rectangle and is switched off. Make its object with SceneObject.Create<RectTransform>.");
        component.Enabled = false;
        return false;
    }

    /// <summary>For layout: sets the element's rectangle, relative to the parent's lower left corner. Notifies the children, not the parent.</summary>
    internal void Arrange(Rect place)
    {
        Vector2 stretch = ParentNode is RectTransform parent ? Span * parent.Size : default;
        if (!NearlyEqual(place.Size - stretch, sizeDelta))
        {
            sizeDelta = place.Size - stretch;
            SizeChanged();
        }

        PivotInParent = new Vector2(place.X, place.Y) + pivot * place.Size;
    }

    /// <summary>For layout: the pivot's position, relative to the parent's lower left corner. Setting it notifies the children, not the parent.</summary>
    internal Vector2 PivotInParent
    {
        get => AnchorInParent + anchoredPosition;
        set
        {
            value -= AnchorInParent;
            if (NearlyEqual(value, anchoredPosition))
                return;
            anchoredPosition = value;
            PlacementChanged();
        }
    }

    internal bool Stretches(int axis) => Span[axis] != 0;

    /// <summary>Requests layout for this node and for everything below it that stretches with it.</summary>
    internal void SizeChanged()
    {
        PlacementChanged();
        TellStretched();
    }

    /// <summary>Requests that this node's children be arranged again.</summary>
    internal void RequestLayout()
    {
        if (Driver != null)
            InterfaceLayout.Request(Driver);
    }


    internal override void ChildrenChanged()
    {
        InterfaceLayout.StructureChanged();
        RequestLayout();

        // A newcomer may have stretched in another parent before.
        TellStretchedChildren();
    }

    private protected override void BeforeReading() => InterfaceLayout.Settle();

    private protected override Matrix4x4 LocalToParent()
    {
        if (ScreenCanvas is not { } screen)
            return base.LocalToParent();
        Matrix4x4 placement = Matrix4x4.CreateScale(screen.ScaleFactor) * Matrix4x4.CreateTranslation(LocalPlace);

        // The screen is the same wherever the canvas hangs in its scene.
        return ParentNode != null && Matrix4x4.Invert(ParentNode.LocalToWorld, out Matrix4x4 back) ? placement * back : placement;
    }

    private static bool NearlyEqual(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-6f;

    private void SetSizing(ref Vector2 stored, Vector2 value)
    {
        RequireFinite(value);
        if (stored == value)
            return;
        stored = value;
        SizeChanged();
        TellParent();
    }

    private void SetLength(int axis, float length)
    {
        Vector2 changed = SizeDelta;
        changed[axis] = length - (ParentNode is RectTransform parent ? Span[axis] * parent.Size[axis] : 0);
        SizeDelta = changed;
    }

    private void TellParent() => (ParentNode as RectTransform)?.RequestLayout();

    private void TellStretched()
    {
        RequestLayout();
        TellStretchedChildren();
    }

    private void TellStretchedChildren()
    {
        foreach (Transform child in Children)
        {
            if (child is RectTransform element && element.Span != Vector2.Zero)
                element.TellStretched();
        }
    }

    private void RequireFinite(Vector2 value)
    {
        ThrowIfDestroyed();
        if (!float.IsFinite(value.X) || !float.IsFinite(value.Y))
            throw new ArgumentException($"{Description}: {value} is no place or size, all numbers have to be finite.");
    }
}
