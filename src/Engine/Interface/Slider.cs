using System.Numerics;

namespace Quarn.Engine;

/// <summary>A value from 0 to 1 along a line from left to right. Made not interactable, it is a progress bar.</summary>
public sealed class Slider : Control
{
    [Stored] private float value = 0;
    [Stored] private RectTransform? fill = null;
    [Stored] private RectTransform? handle = null;

    /// <summary>Raised whenever the value really changes, by the pointer or by code.</summary>
    public event Action<float>? Changed;

    /// <summary>From 0 to 1. NaN counts as 0.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = value >= 0 ? MathF.Min(value, 1) : 0;
            if (this.value == value)
                return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <summary>The bar from the left end to the value. A filled image shows that much of its picture instead of being squeezed.</summary>
    public RectTransform? Fill
    {
        get => fill.OrNone();
        set
        {
            fill = value;
            Show();
        }
    }

    /// <summary>The knob, which is placed at the value.</summary>
    public RectTransform? Handle
    {
        get => handle.OrNone();
        set
        {
            handle = value;
            Show();
        }
    }

    public void ClearChanged() => Changed = null;

    protected override void OnPressed(PointerEvent e) => Follow(e);

    protected override void OnDragged(PointerEvent e) => Follow(e);

    internal override bool KeepsDrag(Vector2 direction) => IsUsable && MathF.Abs(direction.X) >= MathF.Abs(direction.Y);

    internal override void Entered()
    {
        base.Entered();
        Show();
    }

    private void Follow(PointerEvent e)
    {
        if (e.Button != 0 || !IsUsable || ((Handle ?? Fill)?.ParentNode ?? Transform) is not RectTransform line)
            return;
        Rect area = line.Rect;
        if (area.Width > 0)
            Value = (line.InverseTransformPoint(new Vector3(e.Position, 0)).X - area.X) / area.Width;
    }

    private void Show()
    {
        if (Fill is { } bar)
        {
            if (bar.Owner.GetComponent<Image>() is { Kind: ImageKind.Filled } image)
                image.FillAmount = value;
            else
                bar.AnchorMax = bar.AnchorMax with { X = value };
        }

        if (Handle is { } knob)
        {
            knob.AnchorMin = knob.AnchorMin with { X = value };
            knob.AnchorMax = knob.AnchorMax with { X = value };
        }
    }
}
