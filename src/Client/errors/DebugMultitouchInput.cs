using System.Numerics;
using ObrelEngine;

/// <summary>A hidden gesture: three fingers put down together, one in each of three squares of the screen.</summary>
public sealed class DebugMultitouchInput(DebugInputType type) : IDebugInputSource
{
    /// <summary>How many seconds may lie between the fingers.</summary>
    private const float delta = 0.2f;

    public readonly DebugMultitouchMakeup Makeup = new(type);

    /// <summary>When each finger came down.</summary>
    private readonly Dictionary<int, double> dictionary_ = [];

    public event Action? InputDetected;

    /// <summary>Flips a position vertically, so that it is measured from the top edge.</summary>
    public static Vector2 Invert(Vector2 position) => position with { Y = Screen.Height - position.Y };

    /// <summary>Marks the square as occupied if it is free and contains the position.</summary>
    public static bool Check(Vector2 position, ToggleRect rect)
    {
        if (rect.occupied || !rect.rect.Contains(Invert(position)))
            return false;
        rect.occupied = true;
        return true;
    }

    public void Update()
    {
        if (Makeup.lastWidth != Screen.Width)
            Makeup.Calc();

        var now = Time.RealSinceStart;
        var touches = Input.Touches;
        foreach (var touch in touches)
        {
            if (touch.Phase == TouchPhase.Began)
                dictionary_[touch.FingerId] = now;
        }

        Makeup.Reset();
        if (touches.Length < 2)
            return;

        var taken = 0;
        foreach (var touch in touches)
        {
            if (!dictionary_.TryGetValue(touch.FingerId, out var began) || now - began > delta)
                return;
            foreach (var square in Makeup.rects)
            {
                if (!Check(touch.Position, square))
                    continue;
                taken++;
                break;
            }
        }

        if (taken == Makeup.rects.Length && Makeup.thirdRect.occupied)
        {
            dictionary_.Clear();
            InputDetected.SafeInvoke();
        }
    }
}
