using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>The animations of swallowed items and payments. None of it changes the game's state.</summary>
internal static class ItemMotions
{
    private const float SinkDepth = 2.5f;
    private const float FlightSeconds = 0.3f;
    private const float ShrinkAfterSeconds = 0.2f;
    private const float ShrinkSeconds = 0.3f;
    private const float ArcHeight = 2.4f;

    /// <summary>The arc leans to the right: the camera would see an upright one as a straight line.</summary>
    private const float ArcLean = 0.4f;
    private const float TiltDegrees = 18;
    private const int TrailingPlates = 2;
    private const float TrailSeconds = 0.09f;

    /// <summary>Makes a copy of the item keep falling and shrink. In a wide pit the item is still in view when it is gathered.</summary>
    public static void SinkCopy(ResourceItem item, float seconds)
    {
        var copy = item.CopyLook();
        new Sequence(copy)
            .Insert(0, copy.LocalMoveTo(Axis.Y, copy.Position.Y - SinkDepth, seconds).With(Ease.Linear))
            .Insert(0, copy.ScaleTo(0, seconds).With(Ease.InQuad))
            .OnComplete(() => EngineObject.Destroy(copy.SceneObject));
    }

    /// <summary>The item flies to the place in an arc, with smaller plates behind it. On unscaled time, like the payment that it shows.</summary>
    public static Tween Toss(ResourceItem item, Vector3 end)
    {
        for (var i = 1; i <= TrailingPlates; i++)
        {
            var plate = item.CopyLook();
            plate.LocalScale = Vector3.Zero;
            Fly(plate, end, size: 1 - 0.15f * i, delaySeconds: i * TrailSeconds).OnComplete(() => EngineObject.Destroy(plate.SceneObject));
        }

        return Fly(item.Transform, end, size: 1, delaySeconds: 0);
    }

    private static Tween Fly(Transform plate, Vector3 end, float size, float delaySeconds)
    {
        const float seconds = ShrinkAfterSeconds + ShrinkSeconds;
        var start = plate.Position;
        return new Sequence(plate).Insert(delaySeconds, Tween.To(plate, () => 0f, Show, seconds, seconds).With(Ease.Linear)).Unscaled();

        void Show(float time)
        {
            var share = MathF.Min(time / FlightSeconds, 1);
            var rise = 4 * share * (1 - share);
            plate.Position = Vector3.Lerp(start, end, share) + new Vector3(ArcLean, 1, 0) * (ArcHeight * rise);

            // Tilted, it shows the strong colour of its edge.
            plate.LocalEulerAngles = new Vector3(TiltDegrees * rise, 0, -TiltDegrees * rise);
            plate.LocalScale = new Vector3(size * (1 - Ease.InQuad.At(MathF.Max(0, time - ShrinkAfterSeconds) / ShrinkSeconds)));
        }
    }
}
