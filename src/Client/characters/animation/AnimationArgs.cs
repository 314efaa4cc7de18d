using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using ObrelEngine;
using ObrelEngine.Infrastructure;

namespace AnimationsModule;

/// <summary>A request to play a clip. Times are seconds of game time.</summary>
public sealed class AnimationArgs
{
    /// <summary>A clip that does not loop may be given more time than it has.</summary>
    public bool allowSlowerSpeed;

    /// <summary>That of the clip when absent.</summary>
    public float? duration;

    /// <summary>Despite its name the least duration: it raises a shorter one.</summary>
    public float? durationMax;

    /// <summary>The variant to play. The lookup writes its choice here.</summary>
    public int? index;
    public string? persId;

    /// <summary>The clip waits for its turn there.</summary>
    public TaskQueue? queue;

    /// <summary>Variants come in order, not by chance.</summary>
    public bool queueMode;

    /// <summary>A share of the duration; <see cref="transitionDuration"/> wins.</summary>
    public float? relativeTransitionDuration;

    /// <summary>Begin at the clip's event "start".</summary>
    public bool respectOffset;
    public bool respectRest;

    /// <summary>Refused while the character walks.</summary>
    public bool isMovement;

    /// <summary>Play so fast that the clip lasts the duration.</summary>
    public bool autoAdjustSpeedByDuration;

    /// <summary>A tag: part of the name of a state.</summary>
    public string? stateName;
    public float? transitionDuration;

    /// <summary>Leave the clip alone when it is running already.</summary>
    public bool dormant;
    public bool allowIdleFallback;

    /// <summary>Replayed whenever it ends. It never calls back, and raises its events only the first time.</summary>
    public bool loop;

    /// <summary>Played again whenever an animator becomes ready.</summary>
    public bool initPose;

    /// <summary>Goes back into its pool when it has completed.</summary>
    public PlayAnimationTask? task;

    /// <summary>Without it, the caller starts <see cref="task"/>.</summary>
    public bool autoPlay = true;

    private int? callbackId_;
    private float absoluteTransitionDuration_;
    private float absoluteDuration_;

    private event Action? Callback;

    private event Action<string>? onAnimationEvent;

    /// <summary>The clip that was found; stays absent when there is none.</summary>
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

    /// <summary>The animator was not ready: nothing was played, and no callback will come.</summary>
    public bool Dropped { get; internal set; }

    /// <summary>Runs once, when the clip's time is over, also if another clip has replaced it meanwhile.</summary>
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
