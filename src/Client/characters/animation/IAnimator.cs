using System.Diagnostics.CodeAnalysis;
using ObrelBundles;
using ObrelEngine.Utils;

namespace AnimationsModule;

/// <summary>The interface through which the animation layer drives a character's animator.</summary>
public interface IAnimator
{
    float speed { get; set; }

    EngineObject Object { get; }

    /// <summary>True when it has the parameters that blend standing, walking and running.</summary>
    bool SupportWalk { get; }

    SceneObject sceneObject { get; }

    /// <param name="duration">The duration of the new state, in seconds.</param>
    /// <param name="transitionDuration">The cross-fade time in seconds; 0 starts the state at once.</param>
    /// <param name="normalizedOffset">The fraction of the clip that is skipped.</param>
    void CrossFade(string stateName, float duration, float transitionDuration, int layer, float normalizedOffset);

    bool IsReady();

    void SetFloat(int id, float value);

    /// <summary>Advances the animation immediately. 0 only re-evaluates the pose.</summary>
    void Update(float deltaTime);

    /// <summary>Returns the animator's own clips, or null.</summary>
    AnimatorData? GetClipsData();

    /// <summary>Forgets which clip ran last.</summary>
    void Reset();
}

[CachedType(CachedTypeMode.Normal)]
public interface IAnimatorFactory
{
    /// <param name="force">Adds the animator component if the object has none.</param>
    bool TryCreateAnimator(SceneObject? sceneObject, [NotNullWhen(true)] out IAnimator? animator, bool force);
}
