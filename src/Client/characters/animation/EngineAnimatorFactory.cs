/*
 * Wraps the Animator component of a scene object in an EngineAnimator, and reports failure for a
 * missing object or, unless forced, for one without that component.
 */
using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

namespace AnimationsModule;

[Sort(50)]
public sealed class EngineAnimatorFactory : IAnimatorFactory
{
    public bool TryCreateAnimator(SceneObject? sceneObject, [NotNullWhen(true)] out IAnimator? animator, bool force)
    {
        animator = null;
        if (!sceneObject.Exists())
            return false;
        if ((force ? sceneObject.AddMissingComponent<Animator>() : sceneObject.GetComponent<Animator>()) is { } component)
            animator = new EngineAnimator(component);
        return animator is not null;
    }
}
