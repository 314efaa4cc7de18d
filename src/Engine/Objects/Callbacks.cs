/*
 * Decides which components get a callback and shields the caller from their exceptions. Component
 * reports its changes of state here: waking and finishing decide membership in the list for host
 * events, while entering and leaving decide membership in the lists for starts and frames. A
 * component that enters for the first time waits in Starting until RunStarts has started it, and
 * only then joins the lists for the callbacks it overrides. The Run methods walk those lists and
 * go through Call, which ends in Guard.
 */
namespace Quarn.Engine;

/// <summary>Calls the callbacks of components. An exception is logged, and the next component is still called.</summary>
internal static class Callbacks
{
    /// <summary>
    /// The callbacks that have to wait for Start. Having one of them is reason enough to pass
    /// through Starting, even without a Start of its own.
    /// </summary>
    private const ComponentCallbacks EachFrame =
        ComponentCallbacks.FixedUpdate | ComponentCallbacks.Update | ComponentCallbacks.LateUpdate | ComponentCallbacks.OnGui;

    private const ComponentCallbacks FromHost = ComponentCallbacks.OnFocus | ComponentCallbacks.OnPause | ComponentCallbacks.OnQuit;

    private static readonly ComponentList<Component> Starting = new();
    private static readonly ComponentList<Component> FixedUpdates = new();
    private static readonly ComponentList<Component> Updates = new();
    private static readonly ComponentList<Component> LateUpdates = new();
    private static readonly ComponentList<Component> HostListeners = new();

    /// <summary>The components that override OnGui. The developer GUI calls them itself, to prepare the drawing around each.</summary>
    public static ComponentList<Component> Guis { get; } = new();

    /// <summary>
    /// Skips a component whose traits lack the callback, so the empty base method is not called for
    /// nothing.
    /// </summary>
    public static void Call(Component component, ComponentCallbacks callback, Action<Component> call)
    {
        if (component.Traits.Has(callback))
            Guard(component, call);
    }

    /// <summary>
    /// Used directly for engine hooks such as Entered, Left and Removed, which have no flag to
    /// test.
    /// </summary>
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

    /// <summary>
    /// The loop removes from the list that it walks, so ComponentList has to bear changes during
    /// enumeration.
    /// </summary>
    public static void RunStarts()
    {
        foreach (Component component in Starting)
        {
            // Removed before the call, so that Start runs once even if it throws. RunStart sets
            // HasStarted first, and from then on ComponentLeft looks in the frame lists instead of
            // in Starting.
            Starting.Remove(component);
            component.RunStart();
            // Start may have disabled or destroyed its own component. ComponentLeft has then
            // already run, and joining now would keep updating a component that is not running.
            if (component.IsRunning)
                JoinFrames(component);
        }
    }

    public static void RunFixedUpdates() => Run(FixedUpdates, ComponentCallbacks.FixedUpdate, static component => component.FixedUpdate());

    public static void RunUpdates() => Run(Updates, ComponentCallbacks.Update, static component => component.Update());

    public static void RunLateUpdates() => Run(LateUpdates, ComponentCallbacks.LateUpdate, static component => component.LateUpdate());

    public static void Focus(bool focused)
    {
        // Two lambdas with constants capture nothing, so no closure is allocated for the flag.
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

    /// <summary>Calls OnQuit of every component that is awake, enabled or not.</summary>
    public static void Quit() => Run(HostListeners, ComponentCallbacks.OnQuit, static component => component.OnQuit());

    /// <summary>
    /// Runs just before Awake. The component stays listed while it is disabled, until ComponentGone
    /// takes it out after OnDestroy.
    /// </summary>
    public static void ComponentAwoke(Component component)
    {
        if (component.Traits.Has(FromHost))
            HostListeners.Add(component);
    }

    public static void ComponentGone(Component component)
    {
        if (component.Traits.Has(FromHost))
            HostListeners.Remove(component);
    }

    /// <summary>
    /// Called after IsRunning has become true, but before Entered and OnEnable. The lists of its
    /// traits take the component at once, without waiting for Start.
    /// </summary>
    public static void ComponentEntered(Component component)
    {
        foreach (ComponentList list in component.Traits.Lists)
            list.Add(component);
        // Start runs only once, so a component that is enabled again goes straight back to the
        // frame lists.
        if (component.HasStarted)
            JoinFrames(component);
        else if (component.Traits.Has(ComponentCallbacks.Start | EachFrame))
            Starting.Add(component);
    }

    public static void ComponentLeft(Component component)
    {
        foreach (ComponentList list in component.Traits.Lists)
            list.Remove(component);
        // Before its start a component can only be waiting in Starting, so leaving now also
        // cancels the pending Start until it enters again.
        if (!component.HasStarted)
        {
            Starting.Remove(component);
            return;
        }

        // Mirrors JoinFrames: a callback that is added there needs its removal here, or a disabled
        // component would still be called.
        ComponentTraits traits = component.Traits;
        if (traits.Has(ComponentCallbacks.FixedUpdate))
            FixedUpdates.Remove(component);
        if (traits.Has(ComponentCallbacks.Update))
            Updates.Remove(component);
        if (traits.Has(ComponentCallbacks.LateUpdate))
            LateUpdates.Remove(component);
        if (traits.Has(ComponentCallbacks.OnGui))
            Guis.Remove(component);
    }

    // Only started components are in these lists, so nothing is updated before its Start.
    private static void JoinFrames(Component component)
    {
        ComponentTraits traits = component.Traits;
        if (traits.Has(ComponentCallbacks.FixedUpdate))
            FixedUpdates.Add(component);
        if (traits.Has(ComponentCallbacks.Update))
            Updates.Add(component);
        if (traits.Has(ComponentCallbacks.LateUpdate))
            LateUpdates.Add(component);
        if (traits.Has(ComponentCallbacks.OnGui))
            Guis.Add(component);
    }

    /// <summary>
    /// The callback is tested again in Call because HostListeners mixes components that listen for
    /// different host events.
    /// </summary>
    private static void Run(ComponentList<Component> list, ComponentCallbacks callback, Action<Component> call)
    {
        foreach (Component component in list)
            Call(component, callback, call);
    }

    private static void RunActive(ComponentCallbacks callback, Action<Component> call)
    {
        foreach (Component component in HostListeners)
        {
            // HostListeners also holds disabled components. The test comes right before each call,
            // so one that an earlier listener has just disabled is skipped too.
            if (component.IsRunning)
                Call(component, callback, call);
        }
    }
}
