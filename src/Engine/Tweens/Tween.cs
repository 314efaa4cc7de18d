using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Animates a value over time. It plays by itself, and ends by running out, by <see cref="Complete"/>, by <see cref="Kill"/> or when its target is
/// destroyed. Once ended it ignores every call, unless it is kept.
/// </summary>
public abstract class Tween
{
    // Two moments closer than this are the same one: sums of frame times are never exact.
    internal const double Tiny = 1e-6;

    private readonly object? target;
    private Action? updated;
    private Action? completed;
    private Action? killed;
    private Ease ease;
    private Curve? curve;
    private int loops = 1;
    private bool isYoyo;
    private bool isUnscaled;
    private bool isPaused;
    private bool isKept;
    private bool isBroken;
    private bool hasEnded;
    private int pass;
    private double position;

    private protected Tween(object? target)
    {
        this.target = target;
        RunningTweens.Add(this);
    }

    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying => IsAlive && !isPaused && !hasEnded;

    /// <summary>Seconds of one pass.</summary>
    internal abstract double Length { get; }

    /// <summary>Seconds of all passes.</summary>
    internal double Total => Length <= 0 ? 0 : loops < 0 ? double.PositiveInfinity : Length * loops;

    /// <summary>True inside a sequence, whose clock it then follows.</summary>
    internal bool IsPart { get; private set; }

    internal bool IsEndless => loops < 0;

    internal double Elapsed => pass * Length + position;

    /// <summary>There is nothing left that it could change.</summary>
    internal virtual bool IsGone => isBroken || (target != null && !EngineObjects.IsAlive(target));

    /// <summary>The next moment of its own time at which a sequence has to look at it.</summary>
    internal virtual double NextStop => Elapsed < Total ? Total : double.PositiveInfinity;

    private protected bool IsForwardPass => !isYoyo || (pass & 1) == 0;

    private protected double PassStart => pass * Length;

    /// <summary>Rises with each seek. Code that continues after a callback compares it, to see that nothing else has moved the tween.</summary>
    private protected int Moves { get; private set; }

    private protected bool IsEased => curve != null || ease is not (Ease.Default or Ease.Linear);

    public static Tween To(object? target, Func<float> get, Action<float> set, float end, float seconds) => new ValueTween<float, FloatMath>(target, get, set, end, seconds);

    public static Tween To(object? target, Func<int> get, Action<int> set, int end, float seconds) => new ValueTween<int, IntMath>(target, get, set, end, seconds);

    public static Tween To(object? target, Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) => new ValueTween<Vector2, Vector2Math>(target, get, set, end, seconds);

    public static Tween To(object? target, Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) => new ValueTween<Vector3, Vector3Math>(target, get, set, end, seconds);

    public static Tween To(object? target, Func<Color> get, Action<Color> set, Color end, float seconds) => new ValueTween<Color, ColorMath>(target, get, set, end, seconds);

    /// <summary>Ends all tweens of this very object, and all sequences that hold one.</summary>
    public static void KillTarget(object target, bool complete = false) => RunningTweens.KillTarget(target, complete);

    /// <summary>Ends everything where it stands. No callback runs.</summary>
    public static void KillAll() => RunningTweens.KillAll();

    public void Kill(bool complete = false)
    {
        if (!IsAlive || IsPart)
            return;
        if (complete)
            Complete();
        Die();
    }

    /// <summary>Jumps to the end, callbacks included; an endless tween to the end of its present pass.</summary>
    public void Complete()
    {
        if (!IsAlive || IsPart || hasEnded)
            return;
        if (IsGone)
        {
            Die();
            return;
        }

        int given = loops;
        if (IsEndless)
            loops = pass + 1;
        bool isThere = MoveTo(Total, isLive: true);
        loops = given;
        if (isThere)
            End();
    }

    public void Play()
    {
        if (!IsPart)
            isPaused = false;
    }

    public void Pause()
    {
        if (!IsPart)
            isPaused = true;
    }

    /// <summary>Plays again from the first start values.</summary>
    public void Restart()
    {
        if (!IsAlive || IsPart)
            return;
        Rewind();
        Rearm();
        isPaused = false;
    }

    /// <summary>Sets the easing. On a sequence it applies to the whole timeline.</summary>
    public Tween With(Ease ease)
    {
        (this.ease, curve) = (Enum.IsDefined(ease) ? ease : throw new ArgumentOutOfRangeException(nameof(ease), ease, "There is no such ease."), null);
        return this;
    }

    /// <summary>Uses a curve as the easing. A missing or empty one logs an error and counts as <see cref="Ease.Linear"/>.</summary>
    public Tween With(Curve? curve)
    {
        (ease, this.curve) = (Ease.Linear, curve is { IsEmpty: false } ? curve : null);
        if (this.curve == null)
            EngineConsole.Error($"A tween of {TargetName} got no curve and runs evenly.");
        return this;
    }

    /// <summary>Plays from the given value, which is written at once, to the one that the target has now.</summary>
    public Tween From()
    {
        if (IsAlive)
            TurnRound();
        return this;
    }

    /// <summary>Makes the given value an offset: the end from the start value, or with <see cref="From"/> the start from the present one.</summary>
    public Tween Relative()
    {
        if (IsAlive)
            MakeRelative();
        return this;
    }

    /// <summary>Makes the tween ignore the time scale, so that it runs while the game is paused.</summary>
    public Tween Unscaled()
    {
        isUnscaled = true;
        return this;
    }

    /// <summary>Sets the number of passes. A count of -1 is endless; yoyo runs every second pass backwards.</summary>
    public Tween Loops(int count, bool yoyo = false)
    {
        (loops, isYoyo) = (count < 0 ? -1 : Math.Max(count, 1), yoyo);
        return this;
    }

    /// <summary>Keeps the tween usable after its end, until it is killed.</summary>
    public Tween Keep()
    {
        isKept = true;
        return this;
    }

    /// <summary>Adds a callback that runs after each step.</summary>
    public Tween OnUpdate(Action action)
    {
        updated += action;
        return this;
    }

    public Tween OnComplete(Action action)
    {
        completed += action;
        return this;
    }

    /// <summary>Adds a callback that runs once, however the tween ends.</summary>
    public Tween OnKill(Action action)
    {
        killed += action;
        return this;
    }

    /// <summary>Advances a tween that is not part of a sequence by one frame.</summary>
    internal void Step()
    {
        if (IsGone)
        {
            Die();
            return;
        }

        float seconds = isUnscaled ? Time.UnscaledDeltaTime : Time.DeltaTime;
        if (!IsPlaying || seconds <= 0 || !MoveTo(Elapsed + seconds, isLive: true))
            return;
        if (IsGone)
            Die();
        else if (Elapsed >= Total)
            End();
        else
            Call(updated);
    }

    /// <summary>Hands the tween over to a sequence, which moves it from now on. Returns whether that is possible.</summary>
    internal bool TryBecomePart()
    {
        if (!IsAlive || IsPart)
            return false;
        IsPart = true;
        if (IsEndless)
        {
            EngineConsole.Error($"An endless tween of {TargetName} cannot be part of a sequence. It plays once.");
            loops = 1;
        }

        return true;
    }

    /// <summary>A step of a tween that is part of a sequence.</summary>
    internal void MoveAsPart(double time, bool isLive)
    {
        if (!IsAlive || !MoveTo(time, isLive))
            return;
        Call(updated);
        if (isLive && !hasEnded && Elapsed >= Total)
        {
            hasEnded = true;
            Call(completed);
        }
    }

    /// <summary>Back to before its start. Values that it has changed get their first ones again.</summary>
    internal void Rewind()
    {
        Moves++;
        (pass, position) = (0, 0);
        ShowStart();
    }

    /// <summary>Callbacks that have run may run again.</summary>
    internal virtual void Rearm() => hasEnded = false;

    internal virtual void Die(bool isSilent = false)
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Moves++;
        if (!isSilent)
            Call(killed);
    }

    internal virtual bool Changes(object other) => ReferenceEquals(target, other);

    /// <summary>Shows a moment of a pass, counted from its start in the direction of the first pass.</summary>
    /// <param name="isLive">Time runs on as usual, so callbacks run.</param>
    private protected abstract void Show(double position, bool isLive);

    private protected abstract void ShowStart();

    private protected virtual void TurnRound() { }

    private protected virtual void MakeRelative() { }

    private protected virtual void BeginPass() { }

    private protected float Eased(float share) => curve != null ? curve.Evaluate(share) : ease.At(share);

    private protected void Call(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception, target as EngineObject);
        }
    }

    /// <summary>Ends it because it cannot read or write its value.</summary>
    private protected void Fail(Exception? exception, string reason)
    {
        isBroken = true;
        string text = $"A tween of {TargetName} ends: {reason}";
        if (exception == null)
            EngineConsole.Error(text);
        else
            EngineConsole.Exception(new InvalidOperationException(text, exception));
    }

    private protected void Reopen() => hasEnded = false;

    private string TargetName => target is EngineObject known ? known.Description : target?.ToString() ?? "nobody";

    /// <summary>Seeks to a time that counts over all passes. Returns false when a callback has moved or ended the tween meanwhile.</summary>
    private bool MoveTo(double time, bool isLive)
    {
        int move = ++Moves;
        double length = Length, total = Total;
        double goal = time > total - Tiny ? total : Math.Max(time, 0);
        isLive &= goal >= Elapsed;

        // The moment between two passes belongs to the later one.
        while (length > 0 && (loops < 0 || pass + 1 < loops) && goal > (pass + 1) * length - Tiny)
        {
            if (!ShowPosition(length))
                return false;
            pass++;
            BeginPass();
            if (!ShowPosition(0))
                return false;
        }

        while (pass > 0 && goal < pass * length - Tiny)
        {
            if (!ShowPosition(0))
                return false;
            pass--;
            if (!ShowPosition(length))
                return false;
        }

        double rest = goal - pass * length;
        return ShowPosition(rest > length - Tiny ? length : Math.Max(rest, 0));

        bool ShowPosition(double next)
        {
            position = next;
            Show(IsForwardPass ? next : length - next, isLive && IsForwardPass);
            return move == Moves;
        }
    }

    private void End()
    {
        hasEnded = true;
        if (!IsGone)
            Call(updated);
        if (IsAlive && hasEnded && !IsGone)
            Call(completed);

        // A callback may have started it anew.
        if (IsAlive && (IsGone || (hasEnded && !isKept)))
            Die();
    }
}
