using System.Numerics;

namespace Quarn.Engine;

/// <summary>The data of a pointer's press, drag or release.</summary>
/// <param name="Pointer">-1 is the mouse, others are fingers.</param>
/// <param name="Button">0 left or finger, 1 right, 2 middle.</param>
/// <param name="Position">In pixels from the lower left corner.</param>
public readonly record struct PointerEvent(int Pointer, int Button, Vector2 Position);

/// <summary>
/// The base of buttons and other controls. It takes the pointer on its rectangle, usable or not. The callbacks come for every mouse button;
/// subclasses call the base first.
/// </summary>
public abstract class Control : Component, IPressTarget
{
    [Stored] private bool interactable = true;
    [Stored] private Graphic? target = null;
    [Stored] private ControlLook normal = new();
    [Stored] private ControlLook hovered = new();
    [Stored] private ControlLook pressed = new();
    [Stored] private ControlLook disabled = new();

    private int pointersOver;
    private int pointersHolding;

    public bool Interactable { get => interactable; set => interactable = value; }

    /// <summary>True when the control and all canvas groups above it are interactable.</summary>
    public bool IsUsable
    {
        get
        {
            if (!interactable)
                return false;
            for (Transform? node = Transform; node != null; node = node.ParentNode)
            {
                if (node.Owner.GetComponent<CanvasGroup>() is { Interactable: false, IsRunning: true })
                    return false;
            }

            return true;
        }
    }

    /// <summary>True when it is usable, no other element covers its centre, and no developer tool is open above the canvas.</summary>
    public bool IsReachable => IsRunning && IsUsable && !GuiPass.IsAreaOpen && ReferenceEquals(Canvas.ElementAt(Center), SceneObject);

    /// <summary>The graphic that shows the state's look. Its own colour and sprite are not overwritten.</summary>
    public Graphic? Target { get => target.OrNone(); set => target = value; }

    public ControlLook Normal { get => normal; set => normal = value; }

    public ControlLook Hovered { get => hovered; set => hovered = value; }

    public ControlLook Pressed { get => pressed; set => pressed = value; }

    public ControlLook Disabled { get => disabled; set => disabled = value; }

    private Vector2 Center => ((RectTransform)Transform).PixelRect.Center;

    /// <summary>Simulates a left click on the control's centre. For keys that stand in for the pointer.</summary>
    public void Click() => Raise(new PointerEvent(-1, 0, Center), static (control, e) => control.OnClicked(e));

    protected virtual void OnPressed(PointerEvent e) { }

    /// <summary>Called once after each press: also when the pointer is elsewhere by then, a scroll view takes over, or the control is disabled.</summary>
    protected virtual void OnReleased(PointerEvent e) { }

    /// <summary>The pointer has left the control, held or not.</summary>
    protected virtual void OnExited(PointerEvent e) { }

    /// <summary>Pressed and released here with the left button or a finger, and usable at the release.</summary>
    protected virtual void OnClicked(PointerEvent e) { }

    /// <summary>The pointer has moved while it holds the control.</summary>
    protected virtual void OnDragged(PointerEvent e) { }

    void IPressTarget.Press(PointerEvent e)
    {
        if (e.Button == 0)
            pointersHolding++;
        Raise(e, static (control, e) => control.OnPressed(e));
    }

    void IPressTarget.Drag(PointerEvent e) => Raise(e, static (control, e) => control.OnDragged(e));

    void IPressTarget.Release(PointerEvent e, bool isOver) => Release(e, isOver);

    bool IPressTarget.KeepsDrag(Vector2 direction) => KeepsDrag(direction);

    internal virtual bool KeepsDrag(Vector2 direction) => false;

    internal void Release(PointerEvent e, bool isOver)
    {
        if (e.Button == 0)
            pointersHolding--;
        Raise(e, static (control, e) => control.OnReleased(e));
        if (isOver && e.Button == 0 && this.Exists() && IsRunning && IsUsable)
            Raise(e, static (control, e) => control.OnClicked(e));
    }

    internal void Enter() => pointersOver++;

    internal void Exit(PointerEvent e)
    {
        pointersOver--;
        if (this.Exists() && IsRunning)
            Raise(e, static (control, e) => control.OnExited(e));
    }

    internal override void Entered() => InterfaceLayout.StructureChanged();

    internal override void Left()
    {
        InterfaceLayout.StructureChanged();
        PointerEvents.Forget(this);
        pointersOver = 0;
        pointersHolding = 0;
    }

    /// <summary>Applies the look of the current state: normal, hovered, pressed or disabled.</summary>
    internal virtual void UpdateLook()
    {
        ControlLook look = !IsUsable ? disabled : pointersOver == 0 ? normal : pointersHolding > 0 ? pressed : hovered;
        if (Target is { } shown)
        {
            shown.Tint = look.Color == Color.White ? normal.Color : look.Color;
            if (shown is Image image)
                image.Replacement = look.Sprite ?? normal.Sprite;
        }

        if (Transform is RectTransform node)
            node.ContentShift = look.Shift == Vector2.Zero ? normal.Shift : look.Shift;
    }

    private void Raise(PointerEvent e, Action<Control, PointerEvent> hook)
    {
        try
        {
            hook(this, e);
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception, this);
        }
    }
}
