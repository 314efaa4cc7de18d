using ObrelEngine.Utils;

namespace DynamicTweenAnimations;

/// <summary>Makes the tween that fades a target.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class DynamicTweenAlphaController
{
    /// <summary>Creates the fade, or returns null for a target that has nothing to fade.</summary>
    public abstract Tween? Handle(Transform target, float value, float duration);
}

/// <summary>Fades the target's canvas group, or else its graphic.</summary>
public sealed class UIDynamicTweenAlphaController : DynamicTweenAlphaController
{
    public override Tween? Handle(Transform target, float value, float duration) =>
        target.SceneObject.GetComponent<CanvasGroup>()?.FadeTo(value, duration) ?? target.SceneObject.GetComponent<Graphic>()?.FadeTo(value, duration);
}
