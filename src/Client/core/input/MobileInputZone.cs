using System.Numerics;

namespace ObrelEngine.Infrastructure;

public enum MobileInputType
{
    None = 0,
    Move = 1,
    Rotate = 2,
    Jump = 3,
}

/// <summary>A region of the screen that decides what the touches which begin there do.</summary>
/// <param name="rect">In fractions of the screen, from its lower left corner.</param>
public sealed class MobileInputZone(Rect rect, MobileInputType type, bool useDeltaCorrection = false)
{
    public Rect rect { get; } = rect;

    public Rect rectPixels { get; private set; }

    public MobileInputType Type => type;

    public bool useDeltaCorrection { get; } = useDeltaCorrection;

    public void Resize(EngineScreenSizeTracker screen) =>
        rectPixels = new Rect(rect.X * screen.Width, rect.Y * screen.Height, rect.Width * screen.Width, rect.Height * screen.Height);

    public bool Contains(Vector2 pixel) => rectPixels.Contains(pixel);
}
