using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using ObrelEngine;
using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>A request to play a clip. Times are seconds of game time.</summary>
public sealed class AnimationArgs
{
    /// <summary>Allows a duration longer than the clip for a clip that does not loop.</summary>
    public bool allowSlowerSpeed;

    /// <summary>How long to play. Null means the clip's own length.</summary>
    public float? duration;

    /// <summary>The minimum duration, despite its name: a shorter one is raised to it.</summary>
    public float? durationMax;

    /// <summary>The variant to play. The lookup writes its choice here.</summary>
    public int? index;
    public string? persId;

    /// <summary>If set, the clip is added to this queue instead of starting at once.</summary>
    public TaskQueue? queue;

    /// <summary>Picks variants in order instead of at random.</summary>
    public bool queueMode;

    /// <summary>The cross-fade time as a fraction of the duration. {transitionDuration} takes precedence.</summary>
    public float? relativeTransitionDuration;

    /// <summary>Starts playback at the clip's "start" event.</summary>
    public bool respectOffset;
    public bool respectRest;

    /// <summary>When true, the request is refused while the character walks.</summary>
    public bool isMovement;

    /// <summary>Scales the playback speed so that the clip lasts the duration.</summary>
    public bool autoAdjustSpeedByDuration;

    /// <summary>The tag to look for: a substring of an animator state's name.</summary>
    public string? stateName;
    public float? transitionDuration;

    /// <summary>Does not restart the clip if it is already playing.</summary>
    public bool dormant;
    public bool allowIdleFallback;

    /// <summary>Replays the clip whenever it ends. The callback is never called, and clip events are raised only the first time.</summary>
    public bool loop;

    /// <summary>Marks the initial pose, which is played again whenever an animator becomes ready.</summary>
    public bool initPose;

    /// <summary>The task that plays the request. It returns to its pool when it has completed.</summary>
    public PlayAnimationTask? task;

    /// <summary>Starts {task} automatically. When false, the caller starts it.</summary>
    public bool autoPlay = true;

    private int? callbackId_;
    private float absoluteTransitionDuration_;
    private float absoluteDuration_;

    private event Action? Callback;

    private event Action<string>? onAnimationEvent;

    /// <summary>The clip that the lookup found; stays null if there is none.</summary>
    public AnimatorClipData? clipData
    {
        get;
        set
        {
            field = value;
            if (string.IsNullOrEmpty(stateName) && value is not null)
                stateName = value.stateName;
        }
    }

    /// <summary>True when the animator was not ready: nothing was played, and the callback will not be called.</summary>
    public bool Dropped { get; internal set; }

    /// <summary>Adds a callback that runs once when the clip's time is over, even if another clip has replaced it meanwhile.</summary>
    public void AddCallback(Action callback)
    {
        callbackId_ ??= AnimationArgsCallbackFilter.GetId();
        Callback += callback;
    }

    public void RemoveCallback(Action callback) => Callback -= callback;

    public void InvokeCallback()
    {
        if (callbackId_ is not { } id || !AnimationArgsCallbackFilter.ReportPending(id))
            return;
        var callbacks = Callback;
        Callback = null;
        callbacks.SafeInvoke();
    }

    public void SubscribeEvents(Action<string> handler) => onAnimationEvent += handler;

    public void InvokeEvent(string name) => onAnimationEvent.SafeInvoke(name);

    public float GetDuration() => absoluteDuration_;

    public void SetDuration(float seconds) => absoluteDuration_ = seconds;

    public float GetTransitionDuration() => absoluteTransitionDuration_;

    public void SetTransitionDuration(float seconds) => absoluteTransitionDuration_ = seconds;

    public override string ToString()
    {
        var text = new StringBuilder("[AnimationArgs: ");
        Add(allowSlowerSpeed);
        Add(clipData);
        Add(duration);
        Add(durationMax);
        Add(index);
        Add(persId);
        Add(queue);
        Add(queueMode);
        Add(relativeTransitionDuration);
        Add(respectOffset);
        Add(respectRest);
        Add(isMovement);
        Add(stateName);
        Add(transitionDuration);
        Add(callbackId_);
        Add(absoluteTransitionDuration_);
        Add(absoluteDuration_);
        Add(allowIdleFallback);
        Add(loop);
        Add(initPose);
        Add(dormant);
        return text.Append(']').ToString();

        void Add<T>(T value, [CallerArgumentExpression(nameof(value))] string name = "")
        {
            if (!EqualityComparer<T>.Default.Equals(value, default))
                text.Append(CultureInfo.InvariantCulture, $"{name}: {value}, ");
        }
    }
}
