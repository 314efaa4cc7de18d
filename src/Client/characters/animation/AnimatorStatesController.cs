using System.Diagnostics.CodeAnalysis;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using Zeltrove;

namespace AnimationsModule;

/// <summary>Finds the clip for a request, and starts a task that plays it on each target animator.</summary>
public abstract class AnimatorStatesController(Context context) : IDisposable
{
    public readonly List<AnimatorHolder> TargetAnimators = [];

    /// <summary>The states to skip: one whose name occurs in this string counts as played, but is not.</summary>
    public string? skipAnimations;

    /// <summary>Maps requested state names to the names that are played instead.</summary>
    public Dictionary<string, string>? convertAnimation;

    /// <summary>The last request that was marked as the initial pose.</summary>
    public AnimationArgs? initArgs;

    /// <summary>Where clips are looked up.</summary>
    protected AnimatorLayerHolder? currentHolder_;
    protected bool hasWalk_;

    private readonly NoRepeatRandom<AnimatorClipData> random_ = new(1);
    private bool hasQueueAnimations_;
    private string? lastStateName_;
    private ObjectPool<PlayAnimationTask>? pool_;

    /// <summary>Raised with the event's name for the clip events of all requests.</summary>
    public event Action<string>? OnAnimationEvent;

    /// <summary>Raised when a request has started on at least one target.</summary>
    public event Action<AnimationArgs>? AnimationStarted;

    /// <summary>The animator controller that the targets must use.</summary>
    public abstract AnimatorController Controller { get; }

    public bool Play(string stateName, float? transitionDuration = null) => Play(stateName, null, transitionDuration);

    public bool Play(string stateName, TaskQueue? queue, float? transitionDuration = null) =>
        Play(new AnimationArgs { stateName = stateName, queue = queue, transitionDuration = transitionDuration });

    /// <returns>False when no target may play, or there is no such clip.</returns>
    public bool Play(AnimationArgs args)
    {
        if (args.initPose)
            initArgs = args;
        var started = false;
        for (var i = 0; i < TargetAnimators.Count; i++)
        {
            var target = TargetAnimators[i];
            UpdateInitArgs(target);
            if (target.model.allowPlay)
                started |= Play(args, target);
        }

        if (started)
            AnimationStarted.SafeInvoke(args);
        return started;
    }

    public bool TryGetClip(string stateName, [NotNullWhen(true)] out AnimatorClipData? clip) =>
        TryGetClip(new AnimationArgs { stateName = stateName }, out clip);

    public bool TryGetClips(string stateName, [NotNullWhen(true)] out AnimatorClipData[]? clips) =>
        TryGetClips(new AnimationArgs { stateName = stateName }, out clips);

    /// <summary>Gets the variant that the request names. Otherwise picks one, using each before any repeats, and writes its index into the request.</summary>
    public virtual bool TryGetClip(AnimationArgs args, [NotNullWhen(true)] out AnimatorClipData? clip)
    {
        clip = null;
        if (currentHolder_ is null || args.stateName is null)
            return false;
        TryResetQueueOrder(args, currentHolder_);
        if (args.index is { } index && (clip = currentHolder_.GetIndexedClipByState(args.stateName, index)) is not null)
            return true;
        if (currentHolder_.GetClipsByState(args.stateName) is not { } variants)
            return false;
        clip = GetRandomClip(variants, args.queueMode);
        args.index = clip.index;
        return true;
    }

    public virtual bool TryGetClips(AnimationArgs args, [NotNullWhen(true)] out AnimatorClipData[]? clips)
    {
        clips = args.stateName is null ? null : currentHolder_?.GetClipsByState(args.stateName);
        return clips is not null;
    }

    public virtual void AddAnimator(AnimatorHolder target)
    {
        if (!TargetAnimators.Contains(target))
            TargetAnimators.Add(target);
        UpdateInitArgs(target);
        target.SetController(Controller);
        UpdateIdle();
    }

    public void RemoveAnimator(AnimatorHolder target) => TargetAnimators.Remove(target);

    public void Initialize()
    {
        foreach (var target in TargetAnimators)
            target.Initialize();
    }

    /// <summary>Sets the targets' idle and run clips.</summary>
    public void UpdateIdle()
    {
        foreach (var target in TargetAnimators)
        {
            TryGetClip(AnimatorStateTag.IDLE, out target.model.idleClip);
            TryGetClip(AnimatorStateTag.RUN, out target.model.runClip);
            target.model.hasWalk = hasWalk_;
        }
    }

    public virtual void Dispose() => initArgs = null;

    public override string ToString() => $"AnimatorStatesController for {string.Join(", ", TargetAnimators)}";

    private bool Play(AnimationArgs args, AnimatorHolder target)
    {
        AnimationLog.Write("Trying to set task {0}", args);
        if (args.stateName is not null && convertAnimation?.GetValueOrDefault(args.stateName) is { } converted)
            args.stateName = converted;
        if (string.IsNullOrEmpty(args.stateName) || !TryGetClip(args, out var clip))
        {
            AnimationLog.Write("Warning: Clip not found! {0}", args);
            return false;
        }

        args.clipData = clip;
        AnimationLog.Write("Set task {0}", args);
        if (skipAnimations?.Contains(args.stateName) == true)
            AnimationLog.Write("Skip animation: {0}", args.stateName);
        else
            StartTask(args, target);
        return true;
    }

    private void StartTask(AnimationArgs args, AnimatorHolder target)
    {
        args.SubscribeEvents(RaiseAnimationEvent);
        pool_ ??= new AutoObjectPool<PlayAnimationTask>();
        var task = args.task = pool_.Get();
        task.pool = pool_;
        task.Init(args, target, context);
        if (!args.autoPlay)
            return;
        if (args.queue is not null)
            args.queue.Add(task);
        else
            task.Start();
    }

    private void RaiseAnimationEvent(string name) => OnAnimationEvent.SafeInvoke(name);

    private void UpdateInitArgs(AnimatorHolder target)
    {
        target.model.initArgs = null;
        if (initArgs is null)
            return;
        if (TryGetClip(initArgs, out var clip))
            initArgs.clipData = clip;
        if (initArgs.clipData is not null)
            target.model.initArgs = initArgs;
        else
            AnimationLog.Write("Warning: Clip not found! {0}", initArgs);
    }

    private AnimatorClipData GetRandomClip(AnimatorClipData[] variants, bool queueMode)
    {
        if (variants.Length == 1)
            return variants[0];
        hasQueueAnimations_ = true;
        random_.Set(variants);
        return random_.GetRandomItem(queueMode);
    }

    /// <summary>Restarts the order of the variants when another state is requested.</summary>
    private void TryResetQueueOrder(AnimationArgs args, AnimatorLayerHolder holder)
    {
        if (args.stateName == lastStateName_)
            return;
        lastStateName_ = args.stateName;
        if (!hasQueueAnimations_)
            return;
        hasQueueAnimations_ = false;
        foreach (var record in holder.clips)
            record.RandomUseCount = 0;
    }
}
