using System.Numerics;

namespace AnimationsModule;

/// <summary>The desired settings of one animator. A change makes it dirty, and the next frame applies it.</summary>
public sealed class AnimatorModel
{
    /// <summary>The model of a carried mob, which gets the same walk speed and direction.</summary>
    public AnimatorModel? slave;

    /// <summary>When set, overrides the walk speed.</summary>
    public float? OverrideWalkSpeed;

    /// <summary>The weights of the animator's layers, by layer index.</summary>
    public Dictionary<int, float>? Weight;
    public bool allowPlay = true;
    public AnimationArgs? initArgs;
    public bool dirty;
    public bool useStepEventReciever;
    public float fallbackToIdleAbsoluteTransitionDuration = 0.3f;
    public float fallbackToIdleDelay = 0.1f;
    public bool fallbackToIdle;
    public AnimatorClipData? idleClip;
    public AnimatorClipData? runClip;

    /// <summary>When true, walking interrupts a clip only while the character accelerates.</summary>
    public bool preferMovementWhenAcceleratingOnly;

    /// <summary>True when the view was rebuilt, so the animator has to be reset.</summary>
    public bool childrenUpdated;

    /// <summary>For this long after a clip starts, acceleration does not interrupt it.</summary>
    public float accelerationDumpSeconds;
    public bool blendWalk = true;
    public bool hasWalk;
    public bool playingIdle = true;
    public float walkTransitionDuration = 0.2f;

    /// <summary>The smoothing time of the walk speed, in seconds. Null for no smoothing.</summary>
    public float? smoothSpeed;

    private float walkSpeed_;
    private Vector3? direction_;

    public bool ApplyRootMotion { get; set => Change(ref field, value); }

    public bool AllowRun { get; set => Change(ref field, value); } = true;

    public AnimatorCulling AnimatorCullingMode { get; set => Change(ref field, value); }

    /// <summary>True: no clip interrupts walking. False: walking interrupts no clip.</summary>
    public bool? preferMovement { get; set => Change(ref field, value); }

    /// <summary>The animator's playback speed in the run state.</summary>
    public float? RunSpeed { get; set => ChangeSpeed(ref field, value); }

    /// <summary>The animator's speed while it plays clips.</summary>
    public float? PlaySpeed { get; set => ChangeSpeed(ref field, value); }

    public bool? ResetRunAlways
    {
        get;
        set
        {
            if (field != value)
                AnimationLog.Write("animator set ResetRunAlways {0}", value);
            Change(ref field, value);
        }
    }

    /// <summary>Blends from standing at 0 to running at 1 and above.</summary>
    public float WalkSpeed
    {
        get => OverrideWalkSpeed ?? walkSpeed_;
        set
        {
            for (var model = this; model is not null; model = model.slave)
                model.Change(ref model.walkSpeed_, value);
        }
    }

    /// <summary>The direction of movement, in the character's local space.</summary>
    public Vector3? Direction
    {
        get => direction_;
        set
        {
            for (var model = this; model is not null; model = model.slave)
            {
                model.dirty |= !IsSameDirection(model.direction_, value);
                model.direction_ = value;
            }
        }
    }

    public bool CanWalk => blendWalk && hasWalk;

    public void SetLayerWeight(int layer, float value)
    {
        (Weight ??= [])[layer] = value;
        dirty = true;
    }

    internal static bool IsSameDirection(Vector3? a, Vector3? b) =>
        a is { } first && b is { } second ? Vector3.DistanceSquared(first, second) < 1e-10f : a.HasValue == b.HasValue;

    private void Change<T>(ref T stored, T value)
    {
        dirty |= !EqualityComparer<T>.Default.Equals(stored, value);
        stored = value;
    }

    private void ChangeSpeed(ref float? stored, float? value)
    {
        dirty |= value is null || stored != value;
        stored = value;
    }
}
