using AnimationsModule;
using QuarnGameBase;

/// <summary>Plays one of a mob's clips. Fails when the mob has no such clip, or when its animator drops a request that the task waits for.</summary>
public sealed class CrossFade : TreeTask
{
    private const float DefaultTransitionSeconds = 0.2f;
    private const float LeastDurationSeconds = 0.01f;

    /// <summary>The mob. A tree file cannot name it: bind a variable, and set that from code.</summary>
    [Stored] public SharedSceneObject animator = null!;
    [Stored] public string? stateName;

    /// <summary>The cross-fade time in seconds; negative for the default.</summary>
    [Stored] public SharedFloat transition = null!;

    /// <summary>How long to play, in seconds; 0 for the clip's own length.</summary>
    [Stored] public SharedFloat duration = null!;

    /// <summary>When true, the task runs until the clip has ended.</summary>
    [Stored] public SharedBool wait = null!;

    private TreeStatus status_;
    private AnimationArgs? awaited_;

    protected override void OnReset() => wait = new SharedBool { Value = true };

    protected override void OnStart()
    {
        status_ = TreeStatus.Failure;
        if (animator.Value.OrNone()?.GetComponent<MobHierarchy>() is not { } hierarchy)
            return;
        var request = new AnimationArgs
        {
            stateName = stateName,
            transitionDuration = transition.Value < 0 ? DefaultTransitionSeconds : transition.Value,
            duration = duration.Value > LeastDurationSeconds ? duration.Value : null,
        };
        hierarchy.view.Play(request);
        if (request.clipData is null)
            return;
        status_ = wait.Value ? TreeStatus.Running : TreeStatus.Success;
        awaited_ = wait.Value ? request : null;
        awaited_?.AddCallback(Succeed);
    }

    protected override TreeStatus OnUpdate() => awaited_ is { Dropped: true } ? TreeStatus.Failure : status_;

    /// <summary>Removes the callback, so that the clip of an aborted run does not end the next run.</summary>
    protected override void OnEnd()
    {
        awaited_?.RemoveCallback(Succeed);
        awaited_ = null;
    }

    private void Succeed() => status_ = TreeStatus.Success;
}
