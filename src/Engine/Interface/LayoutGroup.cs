using System.Numerics;

namespace Quarn.Engine;

/// <summary>Places its active children in their order.</summary>
[Placeholder("interface")]
public abstract class LayoutGroup : Component
{
    public float Spacing { get; set; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    public Alignment Alignment { get; set; }
}

[Placeholder("interface")]
public sealed class HorizontalLayout : LayoutGroup;

[Placeholder("interface")]
public sealed class VerticalLayout : LayoutGroup;
