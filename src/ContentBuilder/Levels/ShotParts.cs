using System.Numerics;
using Quarn.ContentBuilder.Effects;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds the projectile templates: a model, and a trail of shrinking plates in its colours.</summary>
internal static class ShotParts
{
    /// <summary>A trail is as long as the distance that its shot flies in this time, so the tower's fast shots draw whole strokes.</summary>
    private const float TrailSeconds = 0.2f;
    private const float TrailPlatesPerUnit = 2.2f;
    private const float TrailPlateSize = 0.4f;

    public static Projectile Add(Level level, string model)
    {
        var shot = new SceneObject(model);
        var projectile = shot.AddComponent<Projectile>(added =>
        {
            added._body = level.Models.Build(model, shot.Transform);
            added._trail = AddTrail(level, shot, level.Models.Find(model)?.Colours ?? "own");
            added._destroyDelay = TrailSeconds;
        });
        level.Bundle.AddTemplate(model, shot);
        return projectile;
    }

    private static SceneObject AddTrail(Level level, SceneObject shot, string colours)
    {
        var trail = new SceneObject("trail", shot.Transform);
        var plates = trail.AddComponent<ParticleSystem>();
        (plates.Loops, plates.RateOverDistance, plates.StaysLevel) = (true, TrailPlatesPerUnit, true);
        (plates.Life, plates.Size) = (new Vector2(TrailSeconds), new Vector2(TrailPlateSize));
        plates.SizeOverLife = Curve.Linear(new Vector2(0, 1), new Vector2(0.8f, 0.5f), new Vector2(1, 0));
        EffectBundles.ShowChips(level.Bundle, trail, colours).CastsShadows = false;
        return trail;
    }
}
