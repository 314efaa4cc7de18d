using System.Numerics;

namespace Quarn.Engine;

/// <summary>How a control looks in one state. A value left at its default (no sprite, white, no shift) falls back to the normal look.</summary>
public sealed class ControlLook
{
    [Stored] private Sprite? sprite = null;
    [Stored] private Color color = Color.White;
    [Stored] private Vector2 shift = default;

    /// <summary>Replaces the target's picture.</summary>
    public Sprite? Sprite { get => sprite.OrNone(); set => sprite = value; }

    /// <summary>Tints the target.</summary>
    public Color Color { get => color; set => color = value; }

    /// <summary>Moves the content, that is everything below the control, in reference units.</summary>
    public Vector2 Shift { get => shift; set => shift = value; }
}
