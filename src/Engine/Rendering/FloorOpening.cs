namespace Quarn.Engine;

/// <summary>Opens whatever is drawn with the floor's shader. World radius = <see cref="Radius"/> × world scale of <see cref="Scaled"/>.</summary>
[Placeholder("drawing")]
public sealed class FloorOpening : Component
{
    public Transform? Scaled { get; set; }

    public float Radius { get; set; } = 1;
}
