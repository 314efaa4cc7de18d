using System.Numerics;

/// <summary>How things come into the world: one plate after the other, each fast and then slow.</summary>
internal static class PlateRise
{
    private const float plateSeconds = 0.18f;
    private const float stepSeconds = 0.06f;

    /// <summary>Many plates follow each other more closely than few.</summary>
    private const float lastStartSeconds = 0.7f;

    /// <summary>On unscaled time: plots are paid during a pause, too, and what they bought must not hang half built.</summary>
    public static void Play(SceneObject[] plates)
    {
        if (plates.Length == 0)
            return;
        var step = MathF.Min(stepSeconds, lastStartSeconds / plates.Length);
        Tween.KillTarget(plates[0], complete: true);
        var rise = new Sequence(plates[0]);
        for (var i = 0; i < plates.Length; i++)
        {
            var plate = plates[i].Transform;
            plate.LocalScale = Vector3.Zero;
            rise.Insert(i * step, plate.ScaleTo(1, plateSeconds).With(Ease.OutBack));
        }

        rise.Unscaled();
    }
}
