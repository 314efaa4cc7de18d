using System.Numerics;
using ObrelEngine.Infrastructure;

namespace UIModule;

/// <returns>False closes the popup.</returns>
public delegate bool GetToolTip(out string text);

/// <summary>The arguments and state of one tooltip popup.</summary>
public sealed class PopupArgs : IDisposable
{
    /// <summary>The popup's parent and position. When null, it appears at its template's position.</summary>
    public Transform? anchor;
    public string text = "";
    public UIPopupHierarchy? instance;

    /// <summary>The frame in which the popup was shown.</summary>
    public int frame;

    /// <summary>A callback that supplies the text in each frame.</summary>
    public GetToolTip? autoUpdater;
    public bool disposed;

    public void Dispose()
    {
        disposed = true;
        EngineObject.Destroy(instance.OrNone()?.SceneObject);
    }
}

/// <summary>Shows one popup at a time, until the pointer is next released anywhere.</summary>
public sealed class PopupManager : SharedObjectWithDisposeFlagCheck
{
    private bool started_;
    private PopupArgs? last_;
    private IDisposable? update_;

    public UIPopupHierarchy Template { get; set; } = null!;

    public void ShowPopup(PopupArgs args)
    {
        if (!started_)
        {
            started_ = true;
            var input = GetSharedObject<InputManager>();
            Subscribe(() => input.PointerUp += Close, () => input.PointerUp -= Close);
        }

        CloseNow();
        args.instance = EngineObject.Instantiate(Template, args.anchor.OrNone());
        if (args.anchor.Exists())
        {
            var place = args.instance.Transform;
            (place.LocalPosition, place.LocalRotation, place.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        }

        args.frame = Time.FrameCount;
        args.instance.label.Text = args.text;
        last_ = args;
        if (args.autoUpdater is not null)
            update_ = context.events.Subscribe<EngineUpdateEvent>(Update);
    }

    protected override void OnDispose() => CloseNow();

    private void Update()
    {
        if (last_ is { autoUpdater: { } updater } && last_.instance.Exists() && updater(out var text))
            last_.instance.label.Text = text;
        else
            CloseLast();
    }

    private void Close(object? sender, InputEventArgs args) => CloseLast();

    /// <summary>Closes the popup, unless it was opened in this frame, by the same pointer release.</summary>
    private void CloseLast()
    {
        if (last_ is not null && last_.frame != Time.FrameCount)
            CloseNow();
    }

    private void CloseNow()
    {
        update_?.Dispose();
        update_ = null;
        last_?.Dispose();
        last_ = null;
    }
}
