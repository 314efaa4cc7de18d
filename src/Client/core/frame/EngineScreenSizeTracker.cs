using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>Raises an event when the screen's size has changed. The first frame always counts as a change.</summary>
public sealed class EngineScreenSizeTracker : SharedObjectWithDisposeFlagCheck
{
    public int Width { get; private set; }

    public int Height { get; private set; }

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => Size * 0.5f;

    protected override void Initialize() => Subscribe(context.events.Subscribe<EngineUpdateEvent>(CheckScreenSize));

    private void CheckScreenSize()
    {
        if (Width == Screen.Width && Height == Screen.Height)
            return;
        ScreenSizeChangedEvent.Width = Width = Screen.Width;
        ScreenSizeChangedEvent.Height = Height = Screen.Height;
        context.events.Invoke<ScreenSizeChangedEvent>();
    }
}
