using System.Numerics;

namespace Quarn.Engine;

/// <summary>Moves a value over time. A target that is destroyed ends its tweens without completing them.</summary>
[Placeholder("tweens")]
public class Tween
{
    internal Tween() { }

    public bool IsAlive => false;

    public bool IsPlaying => false;

    public static Tween To(object? target, Func<float> get, Action<float> set, float end, float seconds) => End(set, end);

    public static Tween To(object? target, Func<int> get, Action<int> set, int end, float seconds) => End(set, end);

    public static Tween To(object? target, Func<Vector2> get, Action<Vector2> set, Vector2 end, float seconds) => End(set, end);

    public static Tween To(object? target, Func<Vector3> get, Action<Vector3> set, Vector3 end, float seconds) => End(set, end);

    public static Tween To(object? target, Func<Color> get, Action<Color> set, Color end, float seconds) => End(set, end);

    public static void KillTarget(object target, bool complete = false) { }

    public static void KillAll() { }

    public void Kill(bool complete = false) { }

    public void Complete() { }

    public void Play() { }

    public void Pause() { }

    public void Restart() { }

    public Tween With(Ease ease) => this;

    public Tween With(Curve? curve) => this;

    /// <summary>Plays from the given value to the one that the target has now.</summary>
    public Tween From() => this;

    /// <summary>Counts the end from the start value.</summary>
    public Tween Relative() => this;

    public Tween Unscaled() => this;

    /// <summary>A count of -1 is endless; yoyo runs every second pass backwards.</summary>
    public Tween Loops(int count, bool yoyo = false) => this;

    /// <summary>Stays usable after its end, until killed.</summary>
    public Tween Keep() => this;

    public Tween OnUpdate(Action action) => this;

    public Tween OnComplete(Action action) => this;

    public Tween OnKill(Action action) => this;

    private static Tween End<T>(Action<T> set, T end)
    {
        set(end);
        return new Tween();
    }
}
