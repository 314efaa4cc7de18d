using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// A virtual joystick that appears where it is pressed. It lies below everything else and fills the screen, and it is ignored while something that
/// takes the pointer covers it entirely: so a window with a full-screen blocker stops the game's movement by itself.
/// </summary>
public sealed class Joystick : Component, IPressTarget
{
    private const float ReachWithoutRing = 100;

    [Stored] private RectTransform? ring = null;
    [Stored] private RectTransform? knob = null;

    private int? holder;
    private Vector2 center;
    private Vector2 pulled;

    /// <summary>Shown only while the stick is held.</summary>
    public RectTransform? Ring { get => ring.OrNone(); set => ring = value; }

    public RectTransform? Knob { get => knob.OrNone(); set => knob = value; }

    /// <summary>The strongest of pointer, keys and gamepad. Its length is 0 to 1, also on the diagonals.</summary>
    public Vector2 Value
    {
        get
        {
            if (!IsRunning || IsCovered)
                return default;
            var keys = new Vector2(Input.RawAxis("Horizontal"), Input.RawAxis("Vertical"));
            return Stronger(pulled, Stronger(Limited(keys), Limited(Input.Stick)));
        }
    }

    private bool IsCovered
    {
        get
        {
            if (GuiPass.IsAreaOpen || Transform is not RectTransform node)
                return true;
            Rect area = node.PixelRect;
            List<Canvas> canvases = InterfaceDrawing.Canvases;
            Canvas? own = node.Owner.GetComponentInParent<Canvas>();
            for (int i = canvases.Count - 1; i >= 0; i--)
            {
                if (canvases[i].Contents.Covers(area, canvases[i] == own ? node : null))
                    return true;
                if (canvases[i] == own)
                    break;
            }

            return false;
        }
    }

    void IPressTarget.Press(PointerEvent e)
    {
        if (holder != null || e.Button != 0)
            return;
        holder = e.Pointer;
        center = e.Position;
        Ring?.SceneObject.SetActive(true);
        Show(e.Position);
    }

    void IPressTarget.Drag(PointerEvent e)
    {
        if (holder == e.Pointer)
            Show(e.Position);
    }

    void IPressTarget.Release(PointerEvent e, bool isOver)
    {
        if (holder == e.Pointer && e.Button == 0)
            LetGo();
    }

    bool IPressTarget.KeepsDrag(Vector2 direction) => true;

    internal override void Entered()
    {
        InterfaceLayout.StructureChanged();
        LetGo();
    }

    internal override void Left()
    {
        InterfaceLayout.StructureChanged();
        LetGo();
    }

    /// <summary>Hides a stick that was covered while it was held.</summary>
    internal void Check()
    {
        if (holder != null && IsCovered)
            LetGo();
    }

    private static Vector2 Limited(Vector2 value) => value.LengthSquared() > 1 ? Vector2.Normalize(value) : value;

    private static Vector2 Stronger(Vector2 a, Vector2 b) => a.LengthSquared() >= b.LengthSquared() ? a : b;

    private void Show(Vector2 pointer)
    {
        float reach = Reach;
        pulled = Limited((pointer - center) / reach);
        if (Ring is { } outer)
            outer.Position = new Vector3(center, 0);
        if (Knob is { } inner)
            inner.Position = new Vector3(center + pulled * reach, 0);
    }

    /// <summary>How far the knob can move, in pixels: until it touches the ring from inside.</summary>
    private float Reach
    {
        get
        {
            if (Ring is not { } outer)
                return ReachWithoutRing * Transform.WorldScale.X;
            return MathF.Max((outer.PixelRect.Width - (Knob?.PixelRect.Width ?? 0)) / 2, 1);
        }
    }

    private void LetGo()
    {
        holder = null;
        pulled = default;
        Ring?.SceneObject.SetActive(false);
    }
}
