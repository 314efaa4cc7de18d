/*
 * Settles a request's duration, then its cross-fade time. CalcTransition reads GetDuration, so
 * CalcDuration has to run first.
 */
namespace AnimationsModule;

/// <summary>Calculates the duration and cross-fade time of a request whose clip has been found.</summary>
public static class AnimationUtils
{
    private const float QueuedTransitionSeconds = 0.05f;

    public static void CalcDuration(AnimationArgs args)
    {
        var clip = args.clipData!;
        var seconds = args.duration ?? clip.duration;
        if (seconds < args.durationMax)
            seconds = args.durationMax.Value;
        if (seconds == 0)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "Animation has zero duration! " + args);
            return;
        }

        // A 3 s request for a 1 s clip that doesn't loop is cut to 1 s unless slower speed is
        // allowed.
        if (!args.allowSlowerSpeed && seconds > clip.duration && clip.clip.OrNone()?.Loops != true)
            seconds = clip.duration;
        AnimationLog.Write("Play task {0}", args);
        args.SetDuration(seconds);
    }

    public static void CalcTransition(AnimationArgs args)
    {
        // An absolute time wins over the relative one: 2 s at 0.25 gives 0.5 s, and neither gives
        // 0.
        var seconds = args.transitionDuration ?? args.GetDuration() * args.relativeTransitionDuration ?? 0;
        args.SetTransitionDuration(seconds == 0 && args.queueMode ? QueuedTransitionSeconds : seconds);
    }
}
