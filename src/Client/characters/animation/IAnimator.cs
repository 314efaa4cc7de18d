using System.Diagnostics.CodeAnalysis;
using ObrelBundles;
using ObrelEngine.Utils;

namespace AnimationsModule;

/// <summary>All that the animation layer needs of whatever moves a character.</summary>
public interface IAnimator
{
    float speed { get; set; }

    EngineObject Object { get; }

    /// <summary>It has the parameters that blend standing, walking and running.</summary>
    bool SupportWalk { get; }

    SceneObject sceneObject { get; }

    /// <param name="duration">Seconds of the state that starts.</param>
    /// <param name="transitionDuration">Seconds; 0 starts the state at once.</param>
    /// <param name="normalizedOffset">The share of the clip that is skipped.</param>
    void CrossFade(string stateName, float duration, float transitionDuration, int layer, float normalizedOffset);

    bool IsReady();

    void SetFloat(int id, float value);

    /// <summary>Goes on at once; 0 only poses again.</summary>
    void Update(float deltaTime);

    /// <summary>Clips that the animator brings itself, if any.</summary>
    AnimatorData? GetClipsData();

    /// <summary>Forgets which clip ran last.</summary>
    void Reset();
}

[CachedType(CachedTypeMode.Normal)]
public interface IAnimatorFactory
{
    /// <param name="force">Add what the object lacks.</param>
    bool TryCreateAnimator(SceneObject? sceneObject, [NotNullWhen(true)] out IAnimator? animator, bool force);
}
