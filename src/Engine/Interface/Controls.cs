/*
 * Keeps the state of interface controls in plain auto-properties beside their events; a setter
 * just stores what it is given. Button, Toggle, Slider and Dropdown inherit pointer handling and
 * looks from Control, while ScrollView and Joystick derive directly from Component and have
 * neither.
 */
using System.Numerics;

namespace Quarn.Engine;

[Placeholder("interface")]
public class Button : Control
{
    public event Action? Clicked;

    /// <summary>
    /// Drops all handlers at once, without references to them. An event can be assigned only inside
    /// its class, so callers need this method.
    /// </summary>
    public void ClearClicked() => Clicked = null;
}

[Placeholder("interface")]
public sealed class Toggle : Control
{
    public event Action<bool>? Changed;

    public bool IsOn { get; set; }

    public Graphic? Mark { get; set; }

    public void ClearChanged() => Changed = null;
}

[Placeholder("interface")]
public sealed class Slider : Control
{
    public event Action<float>? Changed;

    public float Value { get; set; }

    public RectTransform? Fill { get; set; }

    public RectTransform? Handle { get; set; }

    public void ClearChanged() => Changed = null;
}

public class DropdownOption
{
    public string Text { get; set; } = "";
}

[Placeholder("interface")]
public sealed class Dropdown : Control
{
    public event Action<int>? Changed;

    /// <summary>
    /// Without a setter the list is filled in place, and references to it stay valid.
    /// </summary>
    public List<DropdownOption> Options { get; } = [];

    public int Value { get; set; }

    public Label? Caption { get; set; }

    public RectTransform? ItemTemplate { get; set; }

    public void ClearChanged() => Changed = null;
}

[Placeholder("interface")]
public sealed class ScrollView : Component
{
    public RectTransform? Content { get; set; }

    /// <summary>
    /// Independent of Vertical: both or neither may be set.
    /// </summary>
    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>(0, 0) is the lower left end.</summary>
    public Vector2 NormalizedPosition { get; set; }
}

/// <summary>A thumb stick that appears where it is pressed.</summary>
[Placeholder("interface")]
public sealed class Joystick : Component
{
    public RectTransform? Ring { get; set; }

    public RectTransform? Knob { get; set; }

    /// <summary>Its length is 0 to 1.</summary>
    public Vector2 Value => default;
}
