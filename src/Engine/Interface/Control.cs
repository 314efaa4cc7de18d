using System.Numerics;

namespace Quarn.Engine;

public readonly record struct PointerEvent(int Pointer, int Button, Vector2 Position);

/// <summary>How a control looks in one state; what stays empty is as in the normal one.</summary>
public sealed class ControlLook
{
    [Stored] private Sprite? sprite = null;
    [Stored] private Color color = Color.White;
    [Stored] private Vector2 shift = default;

    public Sprite? Sprite { get => sprite; set => sprite = value; }

    public Color Color { get => color; set => color = value; }

    /// <summary>Moves the content.</summary>
    public Vector2 Shift { get => shift; set => shift = value; }
}

[Placeholder("interface")]
public abstract class Control : Component
{
    public bool Interactable { get; set; } = true;

    /// <summary>Interactable itself, and so are all groups above.</summary>
    public bool IsUsable => Interactable;

    public Graphic? Target { get; set; }

    public ControlLook Normal { get; set; } = new();

    public ControlLook Hovered { get; set; } = new();

    public ControlLook Pressed { get; set; } = new();

    public ControlLook Disabled { get; set; } = new();

    protected virtual void OnPressed(PointerEvent e) { }

    protected virtual void OnReleased(PointerEvent e) { }

    protected virtual void OnExited(PointerEvent e) { }

    protected virtual void OnClicked(PointerEvent e) { }

    protected virtual void OnDragged(PointerEvent e) { }
}
