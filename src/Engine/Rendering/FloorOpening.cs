namespace Quarn.Engine;

/// <summary>
/// Cuts a round hole into whatever is drawn with the floor's shader. World radius = <see cref="Radius"/> × world scale of <see cref="Scaled"/>.
/// </summary>
public sealed class FloorOpening : Component
{
    [Stored] private Transform? scaled = null;
    [Stored] private float radius = 1;

    /// <summary>The node whose scale applies to the radius; null means the object itself.</summary>
    public Transform? Scaled { get => scaled.OrNone(); set => scaled = value; }

    public float Radius { get => radius; set => radius = value; }

    internal float WorldRadius => radius * (Scaled ?? Transform).WorldScale.X;
}
