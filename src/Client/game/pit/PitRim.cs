using System.Numerics;

/// <summary>
/// Lays out and animates the pit's rim: the ring and the plates around it grow more slowly than the pit. At each growth the plates spring out,
/// the ring widens, and the bands inside follow one by one.
/// </summary>
public sealed class PitRim : Component
{
    private const float RingWidth = 0.14f;
    private const float PlateGap = 0.3f;
    private const float SpringSeconds = 0.45f;
    private const float BandSeconds = 0.06f;

    /// <summary>The node whose scale is the pit's radius.</summary>
    [Stored] internal Transform scaled = null!;

    /// <summary>A disc of radius 1, of which the opening leaves a ring.</summary>
    [Stored] internal Transform ring = null!;
    [Stored] internal Transform warning = null!;

    /// <summary>The inner edges of the ring and the warning ring, each a child of its disc. They are as large as the opening.</summary>
    [Stored] internal Transform[] lips = [];

    /// <summary>The plates around the ring. Each faces away from the pit.</summary>
    [Stored] internal Transform[] plates = [];

    /// <summary>The bands inside the pit, from top to bottom.</summary>
    [Stored] internal SceneObject[] bands = [];
    [Stored] internal PlateCounter counter = null!;

    /// <summary>An invisible image whose fill amount sets how many plates are full.</summary>
    [Stored] internal Image progress = null!;

    private float shownRadius_;
    private float sinceGrowth_ = float.MaxValue;

    /// <summary>The outer radius of the plates around the ring, at rest.</summary>
    public float OuterRadius => shownRadius_ + (PlateGap + RingWidth / 2) * MathF.Sqrt(shownRadius_);

    protected override void Start() => Arrange(scaled.LocalScale.X, spring: 0);

    protected override void LateUpdate()
    {
        // A little early: the fill only glides towards its value.
        counter.Filled = (int)(progress.FillAmount * counter.Length + 0.05f);

        float radius = scaled.LocalScale.X;
        float length = SpringSeconds + bands.Length * BandSeconds;
        if (radius > shownRadius_ && sinceGrowth_ > length)
            sinceGrowth_ = 0;
        if (radius == shownRadius_ && sinceGrowth_ > length)
            return;

        sinceGrowth_ += Time.DeltaTime;
        Arrange(radius, MathF.Sin(MathF.PI * Math.Clamp(sinceGrowth_ / SpringSeconds, 0, 1)));
        for (int i = 0; i < bands.Length; i++)
            bands[i].SetActive(sinceGrowth_ >= i * BandSeconds);
    }

    /// <param name="spring">0 at rest, 1 when the plates are farthest out.</param>
    private void Arrange(float radius, float spring)
    {
        shownRadius_ = radius;
        float root = MathF.Sqrt(radius);
        float width = RingWidth * root * (1 + spring);
        ring.LocalScale = new Vector3(radius + width, 1, radius + width);
        warning.LocalScale = new Vector3(radius + 2 * width, 1, radius + 2 * width);
        foreach (var lip in lips)
            lip.LocalScale = new Vector3(radius, 1, radius) / lip.Parent!.LocalScale;

        float distance = radius + PlateGap * root * (1 + spring);
        foreach (var plate in plates)
        {
            plate.LocalPosition = Vector3.Transform(Vector3.UnitZ, plate.LocalRotation) * distance;
            plate.LocalScale = new Vector3(distance / (1 + PlateGap), 1, root);
        }
    }
}
