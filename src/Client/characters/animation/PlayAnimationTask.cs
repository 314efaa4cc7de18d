using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Zeltrove;

namespace AnimationsModule;

/// <summary>Plays one request on one animator. Its completion and events run on timers, so they come even when another clip has taken over.</summary>
public sealed class PlayAnimationTask : AsynchronousTask
{
    /// <summary>The pool that the task returns to after its listeners were notified of completion.</summary>
    public ObjectPool<PlayAnimationTask>? pool;

    private AnimatorHolder animator = null!;

    public AnimationArgs Args { get; private set; } = null!;

    public void Init(AnimationArgs args, AnimatorHolder target, Context context)
    {
        Args = args;
        animator = target;
        Init(context);
    }

    public override void Start()
    {
        if (Args.clipData is not null)
        {
            Play(Args, Args.clipData);
        }
        else if (!string.IsNullOrEmpty(Args.stateName))
        {
            if (!AnimationDeveloperSettings.disabled)
                animator.Play(Args.stateName, 1, 0, 0, 0);
        }
        else if (AnimationDeveloperSettings.log)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "attempt to play empty clip!", data: Args);
        }
    }

    private void Play(AnimationArgs args, AnimatorClipData clip)
    {
        args.Dropped = !animator.Loaded();
        if (args.Dropped)
        {
            AnimationLog.Write("Warning: Animator is not active {0}", args);
            End();
            return;
        }

        AnimationUtils.CalcDuration(args);
        var seconds = args.GetDuration() - args.GetTransitionDuration();
        if (!(seconds > 0))
        {
            HandleTimeOver();
            return;
        }

        After(seconds, HandleTimeOver);

        // An event may come after the end, when the task already serves another request.
        foreach (var raised in clip.events)
            After(raised.moment, () => args.InvokeEvent(raised.name));
        if (!AnimationDeveloperSettings.disabled)
            animator.Play(args);
    }

    private void After(float seconds, Action action) =>
        context.GetSharedObject<EngineTimerManager>().SetTimer(seconds, enable: true).Subscribe(action).TimeMode = TimeMode.ScaledTime;

    private void HandleTimeOver()
    {
        if (Args.loop)
            return;
        Args.InvokeCallback();
        End();
    }

    private void End()
    {
        Complete();
        Reset();
        pool?.Release(this);
    }
}
