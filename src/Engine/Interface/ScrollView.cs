using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Scrolls its content inside a viewport, which is the content's parent. The offset counts from the upper left, so the visible part stays where it is
/// when something is added at the end.
/// </summary>
public sealed class ScrollView : Component, IPointerTarget, ILayoutDriver
{
    /// <summary>The exponential decay rate of a glide's speed, per second.</summary>
    private const float Friction = 4;

    /// <summary>The time over which a drag's speed is averaged for the release, in seconds.</summary>
    private const float SpeedMemory = 0.05f;

    private const float UnitsPerNotch = 160;

    [Stored] private RectTransform? content = null;
    [Stored] private bool horizontal = false;
    [Stored] private bool vertical = true;

    private RectTransform? window;
    private Vector2 scrolled;
    private Vector2 dragged;
    private Vector2 speed;
    private bool isHeld;

    public RectTransform? Content
    {
        get => content.OrNone();
        set
        {
            content = value;
            scrolled = default;
            FindWindow();
        }
    }

    public bool Horizontal { get => horizontal; set => horizontal = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    /// <summary>(0, 0) is the lower left end, (1, 1) the upper right one. Content that fits stays at its start, the upper left.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            InterfaceLayout.Settle();
            Vector2 hidden = Hidden;
            return new Vector2(
                hidden.X > 0 ? scrolled.X / hidden.X : 0,
                hidden.Y > 0 ? 1 - scrolled.Y / hidden.Y : 1);
        }

        set
        {
            InterfaceLayout.Settle();
            speed = default;
            ScrollTo(new Vector2(value.X, 1 - value.Y) * Hidden);
        }
    }

    bool ILayoutDriver.IsWaiting { get; set; }

    internal float PixelsPerUnit => MathF.Max(Transform.WorldScale.X, 1e-6f);

    /// <summary>How much longer the content is than its window.</summary>
    private Vector2 Hidden => Content is { } shown && window.Exists()
        ? Vector2.Max(shown.Size * shown.LocalScale.AsVector2() - window.Size, Vector2.Zero)
        : default;

    void ILayoutDriver.Arrange()
    {
        if (!IsRunning || Content is not { } shown || !window.Exists())
            return;
        scrolled = Vector2.Clamp(scrolled, Vector2.Zero, Hidden);
        Vector2 size = shown.Size * shown.LocalScale.AsVector2();
        Vector2 place = shown.PivotInParent;
        if (horizontal)
            place.X = shown.Pivot.X * size.X - scrolled.X;
        if (vertical)
            place.Y = window.Size.Y - (1 - shown.Pivot.Y) * size.Y + scrolled.Y;
        shown.PivotInParent = place;
    }

    /// <summary>Whether the view can scroll in this direction. A list that fits leaves the press to its buttons.</summary>
    internal bool Scrolls(Vector2 way)
    {
        Vector2 hidden = Hidden;
        return MathF.Abs(way.X) > MathF.Abs(way.Y) ? horizontal && hidden.X > 0 : vertical && hidden.Y > 0;
    }

    /// <summary>Whether the mouse wheel scrolls the view: vertically, or horizontally if it can only do that.</summary>
    internal bool Turns => Scrolls(Vector2.UnitY) || Scrolls(Vector2.UnitX);

    /// <summary>A pointer has begun to drag the content.</summary>
    internal void Take()
    {
        isHeld = true;
        Stop();
    }

    internal void Drag(Vector2 pixels) => dragged += pixels / PixelsPerUnit * new Vector2(-1, 1);

    internal void Release() => isHeld = false;

    internal void Stop() => (speed, dragged) = (default, default);

    /// <summary>Scrolls by wheel notches: adds the speed that glides out after exactly that distance.</summary>
    internal void Turn(float notches)
    {
        float push = -notches * UnitsPerNotch * Friction;
        speed += Scrolls(Vector2.UnitY) ? new Vector2(0, push) : new Vector2(push, 0);
    }

    /// <summary>Advances dragging and inertia by one frame. The distance of a glide is the same at any frame rate.</summary>
    internal void Glide(float seconds)
    {
        // The pointer may also have moved in the frame of its release.
        if (isHeld || dragged != Vector2.Zero)
        {
            speed = Vector2.Lerp(dragged / seconds, speed, MathF.Exp(-seconds / SpeedMemory));
            if (dragged != Vector2.Zero)
                ScrollTo(scrolled + dragged);
            dragged = default;
            return;
        }

        if (speed == Vector2.Zero)
            return;
        float left = MathF.Exp(-Friction * seconds);
        Vector2 before = scrolled;
        ScrollTo(scrolled + speed * (1 - left) / Friction);
        speed *= left;
        if (scrolled == before || speed.LengthSquared() < 1)
            speed = default;
    }

    internal override void Entered()
    {
        InterfaceLayout.StructureChanged();
        FindWindow();
    }

    internal override void Left()
    {
        InterfaceLayout.StructureChanged();
        isHeld = false;
        Stop();
        if (window?.Driver == this)
            window.Driver = null;
    }

    private void FindWindow()
    {
        if (window?.Driver == this)
            window.Driver = null;
        window = Content?.ParentNode as RectTransform;
        if (window == null || !IsRunning)
            return;
        window.Driver = this;
        InterfaceLayout.Request(this);
    }

    private void ScrollTo(Vector2 distance)
    {
        distance = Vector2.Clamp(distance, Vector2.Zero, Hidden);
        if (distance == scrolled || !float.IsFinite(distance.X + distance.Y))
            return;
        scrolled = distance;
        if (window.Exists())
            window.RequestLayout();
    }
}
