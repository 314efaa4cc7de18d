namespace ObrelEngine.Infrastructure;

/// <summary>Base of the input services, which raises their events. An exception from a handler is caught and reported.</summary>
public class InputEventBroadcaster : SharedObjectWithDisposeFlagCheck
{
    protected InputModel model = null!;

    public InputModel Model => model;

    protected override void Initialize() => model = GetSharedObject<InputModel>();

    protected void Try(EventHandler<InputEventArgs>? handler, InputInstance instance)
    {
        if (handler is not null)
            Try(handler, new InputEventArgs { touch = instance });
    }

    protected void Try(EventHandler<InputEventArgs>? handler, InputEventArgs args)
    {
        args.touch ??= model.CurrentInstance;
        handler.SafeInvoke(this, args);
    }
}
