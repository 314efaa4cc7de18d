namespace Quarn.Engine;

[Placeholder("drawing")]
public abstract class Renderer : Component
{
    /// <summary>In world units, right at once, also for inactive objects.</summary>
    public virtual Bounds Bounds => default;

    public Material?[] SharedMaterials { get; set; } = [];

    /// <summary>The first use makes a private copy, which goes with the renderer.</summary>
    public Material Material => throw new InvalidOperationException("Nothing is drawn yet.");

    public bool CastsShadows { get; set; } = true;

    public bool ReceivesShadows { get; set; } = true;

    public int SortingOrder { get; set; }
}
