using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Places its active children in their order: labels in their preferred size, others in their own.
/// Across the row, a child whose anchors differ fills the padded area; along it, such children share the free room.
/// </summary>
public abstract class LayoutGroup : Component, ILayoutDriver
{
    [Stored] private float spacing = 0;
    [Stored] private Vector4 padding = default;
    [Stored] private Alignment alignment = Alignment.UpperLeft;
    [Stored] private bool fitsContent = false;

    public float Spacing { get => spacing; set => Set(ref spacing, RequireFinite(value)); }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding
    {
        get => padding;
        set
        {
            RequireFinite(value.X + value.Y + value.Z + value.W);
            Set(ref padding, value);
        }
    }

    public Alignment Alignment { get => alignment; set => Set(ref alignment, value); }

    /// <summary>Resizes the group to the length of its content, as for a counter that grows with its number or the content of a scroll view.</summary>
    public bool FitsContent { get => fitsContent; set => Set(ref fitsContent, value); }

    bool ILayoutDriver.IsWaiting { get; set; }

    /// <summary>0 lays a row from left to right, 1 a column from top to bottom.</summary>
    private protected abstract int Axis { get; }

    private RectTransform Node => (RectTransform)Transform;

    void ILayoutDriver.Arrange()
    {
        if (!IsRunning)
            return;
        int along = Axis;
        var start = new Vector2(padding.X, padding.Y);
        Vector2 margins = start + new Vector2(padding.Z, padding.W);
        Vector2 room = Node.Size - margins;
        float taken = 0;
        int count = 0;
        int flexible = 0;
        foreach (Transform child in Node.Children)
        {
            if (!Counts(child, out RectTransform element))
                continue;
            count++;
            if (element.Stretches(along))
                flexible++;
            else
                taken += Measure(element, room)[along];
        }

        taken += spacing * Math.Max(count - 1, 0);
        if (fitsContent)
        {
            Fit(along, taken + margins[along]);
            room = Node.Size - margins;
        }

        float free = room[along] - taken;
        Vector2 given = room;
        if (flexible > 0)
        {
            given[along] = MathF.Max(free, 0) / flexible;
            free = MathF.Min(free, 0);
        }

        // A column begins at its top.
        Vector2 share = Shares(alignment);
        float position = along == 0 ? start.X + free * share.X : start.Y + room.Y - free * (1 - share.Y);
        foreach (Transform child in Node.Children)
        {
            if (!Counts(child, out RectTransform element))
                continue;
            Vector2 size = Measure(element, given);
            if (along == 0)
            {
                element.Arrange(new Rect(position, start.Y + (room.Y - size.Y) * share.Y, size.X, size.Y));
                position += size.X + spacing;
            }
            else
            {
                element.Arrange(new Rect(start.X + (room.X - size.X) * share.X, position - size.Y, size.X, size.Y));
                position -= size.Y + spacing;
            }
        }
    }

    internal override void Entered()
    {
        if (!RectTransform.IsRequiredBy(this))
            return;
        Node.Driver = this;
        InterfaceLayout.Request(this);
    }

    internal override void Left()
    {
        if (Transform is RectTransform node && node.Driver == this)
            node.Driver = null;
    }

    /// <summary>Where an alignment puts things: 0 left or low, 1 right or high.</summary>
    internal static Vector2 Shares(Alignment alignment) => new((int)alignment % 3 * 0.5f, 1 - (int)alignment / 3 * 0.5f);

    private static bool Counts(Transform child, out RectTransform element)
    {
        element = (child as RectTransform)!;
        return element != null && child.Owner.ActiveSelf && !child.Owner.IsDoomed;
    }

    /// <param name="given">What a child gets on the axes on which it stretches.</param>
    private static Vector2 Measure(RectTransform element, Vector2 given)
    {
        Vector2 size = element.Size;
        Graphic? graphic = element.Owner.GetComponent<Graphic>();
        float width = element.Stretches(0) ? MathF.Max(given.X, 0) : (graphic?.PreferredSize(size.X) ?? size).X;

        // Text that wraps is as high as its width makes it.
        float height = element.Stretches(1) ? MathF.Max(given.Y, 0) : (graphic?.PreferredSize(width) ?? size).Y;
        return new Vector2(width, height);
    }

    private void Fit(int axis, float length)
    {
        if (MathF.Abs(Node.Size[axis] - length) < 1e-3f)
            return;
        if (axis == 0)
            Node.SetWidth(length);
        else
            Node.SetHeight(length);
    }

    private void Set<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        if (IsRunning)
            InterfaceLayout.Request(this);
    }

    private float RequireFinite(float value) =>
        float.IsFinite(value) ? value : throw new ArgumentException($"{Description}: {value} is no distance.");
}

/// <summary>A row, from left to right.</summary>
public sealed class HorizontalLayout : LayoutGroup
{
    private protected override int Axis => 0;
}

/// <summary>A column, from top to bottom.</summary>
public sealed class VerticalLayout : LayoutGroup
{
    private protected override int Axis => 1;
}
