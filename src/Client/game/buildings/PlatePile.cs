using System.Numerics;

namespace QuarnBuildingModule;

/// <summary>
/// Animates the plates of something that is attacked: the base, a turret, or one segment of a wall. It is purely visual. It runs on unscaled
/// time, since the last blow on the base stops the game's time.
/// </summary>
public sealed class PlatePile : Component
{
    private const float SinkStepSeconds = 0.2f;

    /// <summary>Keeps the top of a sunken plate from z-fighting with the ground.</summary>
    private const float SinkMargin = 0.04f;

    /// <summary>How many plates are left lying on the ground when the pile has sunk.</summary>
    private const int RuinPlates = 2;

    /// <summary>The plates, from the bottom up. A building lists those of all its grades, and its head as one plate.</summary>
    [Stored] internal Transform[] plates = [];

    /// <summary>The distance from the pile's centre to where hits land.</summary>
    [Stored] internal float radius = 1;

    private Vector3[] restPositions_ = [];
    private Vector3 push_;
    private Wobble wobble_;

    /// <summary>Swings the upper plates away from the position, and back.</summary>
    /// <param name="distance">How far a plate at height 1 swings.</param>
    public void Jolt(Vector3 from, float distance)
    {
        push_ = -DirectionTo(from) * distance;
        wobble_.Start();
    }

    /// <summary>Returns the point on the pile's side that faces the position.</summary>
    public Vector3 SideTowards(Vector3 place) => Transform.Position + DirectionTo(place) * radius;

    /// <summary>Sinks the pile into the ground, one plate at a time.</summary>
    public void Sink()
    {
        if (plates.Length <= RuinPlates)
            return;
        var model = plates[0].Parent!;
        var steps = new Sequence(this);
        for (var i = 1; i <= plates.Length - RuinPlates; i++)
            steps.Append(model.LocalMoveTo(Axis.Y, -restPositions_[i].Y - SinkMargin, SinkStepSeconds).With(Ease.InQuart));
        steps.Unscaled();
    }

    protected override void Awake() => restPositions_ = Array.ConvertAll(plates, plate => plate.LocalPosition);

    protected override void LateUpdate()
    {
        if (!wobble_.Advance(Time.UnscaledDeltaTime, out var swing))
            return;

        // The root of the height keeps a tall tower from whipping.
        for (var i = 0; i < plates.Length; i++)
            plates[i].LocalPosition = restPositions_[i] + push_ * (swing * MathF.Sqrt(MathF.Max(0, restPositions_[i].Y)));
    }

    private Vector3 DirectionTo(Vector3 place)
    {
        var way = (place - Transform.Position) with { Y = 0 };
        return way.LengthSquared() > 1e-6f ? Vector3.Normalize(way) : Vector3.Zero;
    }
}
