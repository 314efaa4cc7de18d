namespace Quarn.Engine;

/// <summary>Calls the callbacks of components. One that throws becomes a console line, and the next component goes on.</summary>
internal static class Callbacks
{
    private const ComponentCallbacks EachFrame =
        ComponentCallbacks.FixedUpdate | ComponentCallbacks.Update | ComponentCallbacks.LateUpdate | ComponentCallbacks.OnGui;

    private const ComponentCallbacks FromHost = ComponentCallbacks.OnFocus | ComponentCallbacks.OnPause | ComponentCallbacks.OnQuit;

    private static readonly ComponentList<Component> starting = new();
    private static readonly ComponentList<Component> fixedUpdates = new();
    private static readonly ComponentList<Component> updates = new();
    private static readonly ComponentList<Component> lateUpdates = new();
    private static readonly ComponentList<Component> hostListeners = new();

    /// <summary>Components that draw developer tools, for whoever prepares the drawing around each of them.</summary>
    public static ComponentList<Component> Guis { get; } = new();

    public static void Call(Component component, ComponentCallbacks callback, Action<Component> call)
    {
        if (component.Traits.Has(callback))
            Guard(component, call);
    }

    public static void Guard(Component component, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception exception)
        {
            EngineConsole.Exception(exception, component);
        }
    }

    public static void RunStarts()
    {
        foreach (Component component in starting)
        {
            starting.Remove(component);
            component.RunStart();
            if (component.IsRunning)
                JoinFrames(component);
        }
    }

    public static void RunFixedUpdates() => Run(fixedUpdates, ComponentCallbacks.FixedUpdate, static component => component.FixedUpdate());

    public static void RunUpdates() => Run(updates, ComponentCallbacks.Update, static component => component.Update());

    public static void RunLateUpdates() => Run(lateUpdates, ComponentCallbacks.LateUpdate, static component => component.LateUpdate());

    public static void Focus(bool focused)
    {
        if (focused)
            RunActive(ComponentCallbacks.OnFocus, static component => component.OnFocus(true));
        else
            RunActive(ComponentCallbacks.OnFocus, static component => component.OnFocus(false));
    }

    public static void Pause(bool paused)
    {
        if (paused)
            RunActive(ComponentCallbacks.OnPause, static component => component.OnPause(true));
        else
            RunActive(ComponentCallbacks.OnPause, static component => component.OnPause(false));
    }

    /// <summary>Reaches every component that is awake, switched off or not.</summary>
    public static void Quit() => Run(hostListeners, ComponentCallbacks.OnQuit, static component => component.OnQuit());

    public static void ComponentAwoke(Component component)
    {
        if (component.Traits.Has(FromHost))
            hostListeners.Add(component);
    }

    public static void ComponentGone(Component component)
    {
        if (component.Traits.Has(FromHost))
            hostListeners.Remove(component);
    }

    public static void ComponentEntered(Component component)
    {
        foreach (ComponentList list in component.Traits.Lists)
            list.Add(component);
        if (component.HasStarted)
            JoinFrames(component);
        else if (component.Traits.Has(ComponentCallbacks.Start | EachFrame))
            starting.Add(component);
    }

    public static void ComponentLeft(Component component)
    {
        foreach (ComponentList list in component.Traits.Lists)
            list.Remove(component);
        if (!component.HasStarted)
        {
            starting.Remove(component);
            return;
        }

        ComponentTraits traits = component.Traits;
        if (traits.Has(ComponentCallbacks.FixedUpdate))
            fixedUpdates.Remove(component);
        if (traits.Has(ComponentCallbacks.Update))
            updates.Remove(component);
        if (traits.Has(ComponentCallbacks.LateUpdate))
            lateUpdates.Remove(component);
        if (traits.Has(ComponentCallbacks.OnGui))
            Guis.Remove(component);
    }

    // Only started components are in these lists, so nothing is updated before its Start.
    private static void JoinFrames(Component component)
    {
        ComponentTraits traits = component.Traits;
        if (traits.Has(ComponentCallbacks.FixedUpdate))
            fixedUpdates.Add(component);
        if (traits.Has(ComponentCallbacks.Update))
            updates.Add(component);
        if (traits.Has(ComponentCallbacks.LateUpdate))
            lateUpdates.Add(component);
        if (traits.Has(ComponentCallbacks.OnGui))
            Guis.Add(component);
    }

    private static void Run(ComponentList<Component> list, ComponentCallbacks callback, Action<Component> call)
    {
        foreach (Component component in list)
            Call(component, callback, call);
    }

    private static void RunActive(ComponentCallbacks callback, Action<Component> call)
    {
        foreach (Component component in hostListeners)
        {
            if (component.IsRunning)
                Call(component, callback, call);
        }
    }
}
