using System.Numerics;
using ObrelEngine.Infrastructure;

namespace UIModule;

/// <returns>False closes the popup.</returns>
public delegate bool GetToolTip(out string text);

public sealed class PopupArgs : IDisposable
{
    /// <summary>The popup stands here; without one, where its template does.</summary>
    public Transform? anchor;
    public string text = "";
    public UIPopupHierarchy? instance;

    /// <summary>In which it was shown.</summary>
    public int frame;

    /// <summary>Asked for the text in each frame.</summary>
    public GetToolTip? autoUpdater;
    public bool disposed;

    public void Dispose()
    {
        disposed = true;
        EngineObject.Destroy(instance.OrNone()?.SceneObject);
    }
}

/// <summary>Shows one popup at a time, until the next click ends anywhere.</summary>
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

    /// <summary>A popup that the end of a click has opened survives that very end.</summary>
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
