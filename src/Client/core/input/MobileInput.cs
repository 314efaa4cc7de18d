using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>Turns touches into movement and rotation, by the zone of the screen in which they began.</summary>
public sealed class MobileInput : IDisposable
{
    private const float DEFAULT_WIDTH_INCHES = 3.5f;

    /// <summary>The fraction of the screen's width that counts as full movement.</summary>
    private const float MoveDistance = 0.05f;

    /// <summary>The fraction of the screen's width that counts as one unit of rotation.</summary>
    public float touchSensitivity = 0.1f;

    /// <summary>A factor that makes rotation faster on wide screens.</summary>
    public float touchSensitivityCorrection = 1;

    // The first zone that contains a press takes it.
    private readonly MobileInputZone[] inputZones_ =
    [
        new(new Rect(0, 0, 0.25f, 0.5f), MobileInputType.Move),
        new(new Rect(0.4f, 0, 0.6f, 1), MobileInputType.Rotate, useDeltaCorrection: true),
        new(new Rect(0.7f, 0, 0.3f, 0.3f), MobileInputType.Jump),
        new(new Rect(0, 0, 0.3f, 0.3f), MobileInputType.Jump),
    ];

    private readonly InputModel model_;
    private readonly EngineScreenSizeTracker screenSizeTracker_;
    private readonly EventSubscription resize_;

    public MobileInput(InputModel model)
    {
        model_ = model;
        resize_ = model.context.events.Subscribe<ScreenSizeChangedEvent>(HandleScreenResize);
        screenSizeTracker_ = model.GetSharedObject<EngineScreenSizeTracker>();
        HandleScreenResize();
        foreach (var instance in model.InputInstances)
            instance.ClickUtility.Pressed += HandlePress;
    }

    /// <summary>The movement input; both components lie between -1 and 1.</summary>
    public Vector2 move { get; private set; }

    public Vector2 rotate { get; private set; }

    /// <summary>Call once a frame. Returns whether there is movement.</summary>
    public bool Update()
    {
        rotate = default;
        foreach (var instance in model_.InputInstances)
            if (instance is { type: MobileInputType.Rotate, IsUI: false })
                rotate = instance.DeltaPosition / (touchSensitivity * screenSizeTracker_.Width) * touchSensitivityCorrection;

        move = default;
        if (model_.MoveTouch is not { } steering)
            return false;
        var way = (steering.CurrentPosition - steering.StartPressPosition) / (MoveDistance * screenSizeTracker_.Width);
        move = Vector2.Clamp(way, -Vector2.One, Vector2.One);
        return true;
    }

    public bool IsInJumoZone(Vector2 position) =>
        Array.Exists(inputZones_, zone => zone.Type == MobileInputType.Jump && zone.Contains(position));

    public void Dispose()
    {
        resize_.Dispose();
        foreach (var instance in model_.InputInstances)
            instance.ClickUtility.Pressed -= HandlePress;
    }

    private void HandleScreenResize()
    {
        foreach (var zone in inputZones_)
            zone.Resize(screenSizeTracker_);
        if (CompileConstants.EDITOR)
            return;
        var inches = Screen.Dpi == 0 ? DEFAULT_WIDTH_INCHES : Screen.Width / Screen.Dpi;
        touchSensitivityCorrection = Math.Max(inches / DEFAULT_WIDTH_INCHES, 1);
    }

    private void HandlePress(InputInstance instance)
    {
        foreach (var zone in inputZones_)
        {
            if (!zone.Contains(instance.CurrentPosition))
                continue;
            instance.type = zone.Type;
            instance.useDeltaCorrection = zone.useDeltaCorrection;
            return;
        }
    }
}
