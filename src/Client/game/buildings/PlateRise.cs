using System.Numerics;

/// <summary>The appear and collapse animations of objects, played one plate after the other.</summary>
internal static class PlateRise
{
    private const float PlateSeconds = 0.18f;
    private const float StepSeconds = 0.06f;

    /// <summary>The latest start time of the last plate, so that many plates follow each other more closely than few.</summary>
    private const float LastStartSeconds = 0.7f;

    /// <summary>Plays the rise, on unscaled time: plots are paid during a pause, too, and what they bought must not hang half built.</summary>
    public static void Play(SceneObject[] plates)
    {
        if (plates.Length == 0)
            return;
        var step = MathF.Min(StepSeconds, LastStartSeconds / plates.Length);
        Tween.KillTarget(plates[0], complete: true);
        var rise = new Sequence(plates[0]);
        for (var i = 0; i < plates.Length; i++)
        {
            var plate = plates[i].Transform;
            plate.LocalScale = Vector3.Zero;
            rise.Insert(i * step, plate.ScaleTo(1, PlateSeconds).With(Ease.OutBack));
        }

        rise.Unscaled();
    }

    /// <summary>Plays the rise backwards, on a copy of the model: the building itself is gone at once, and may be paid for again meanwhile.</summary>
    public static void PlayFall(SceneObject look)
    {
        var copy = EngineObject.Instantiate(look, look.Transform.Position, look.Transform.Rotation);
        var colliders = new List<Collider>();
        copy.GetComponentsInChildren(colliders);
        foreach (var collider in colliders)
            collider.Enabled = false;

        var plates = FromBelow(copy);
        var step = MathF.Min(StepSeconds, LastStartSeconds / Math.Max(1, plates.Length));
        var fall = new Sequence(copy);
        for (var i = 0; i < plates.Length; i++)
            fall.Insert(i * step, plates[^(i + 1)].Transform.ScaleTo(0, PlateSeconds).With(Ease.InBack));
        fall.Unscaled().OnComplete(() => EngineObject.Destroy(copy));
    }

    public static MeshRenderer[] FromBelow(SceneObject model)
    {
        var plates = new List<MeshRenderer>();
        model.GetComponentsInChildren(plates);
        return [.. plates.OrderBy(plate => plate.Transform.Position.Y)];
    }
}
