using System.Globalization;
using ObrelEngine;
using ObrelEngine.Utils;
using UimoduleContent;

namespace Uimodule;

/// <summary>
/// Shows one window at a time. Others wait on a stack: those that a forced window has covered, and those that were opened without force. The
/// window also determines the HUD state and whether the level behind it is drawn.
/// </summary>
public sealed class WindowsManager : SharedObject
{
    private readonly Stack<CachedContentLink<WindowsEntry>> stack_ = [];
    private readonly Dictionary<int, UIWindow> windows_ = [];
    private Dictionary<string, Type> windowTypes_ = [];
    private UIManager uiManager_ = null!;
    private CameraController cameraController_ = null!;
    private UIWindow? currentWindow_;

    /// <summary>Counts the changes of the window, so that one sees when a later one has taken its place.</summary>
    private int changes_;

    /// <summary>The id of the window on the screen, 0 for none.</summary>
    public int CurrentWindow
    {
        get => GlobalWindowsEvent.currentWindow;
        set
        {
            GlobalWindowsEvent.currentWindow = value;
            if (UiDeveloperSettings.logWindow)
                Log.Info("Set window {0}", value);
        }
    }

    /// <param name="force">False waits until the present window is closed.</param>
    public void OpenWindow(CachedContentLink<WindowsEntry> window, bool force)
    {
        if (CurrentWindow != 0 && CurrentWindow != window.Id)
        {
            if (!force)
            {
                AddToStack(window);
                return;
            }

            CachedContentLink<WindowsEntry> current = CurrentWindow;
            if (current.Entry?.AddToQueueBool == true)
                AddToStack(current);
        }

        OpenWindowNow(window);
    }

    /// <summary>Closes the window on the screen; the next one on the stack takes its place.</summary>
    public void CloseWindow()
    {
        if (CurrentWindow == 0 || !TryChange(0, 0))
            return;
        while (stack_.TryPop(out var next))
        {
            if (next.IsNull)
                continue;
            OpenWindowNow(next);
            return;
        }

        TryAnnounce(showsLevel: true);
    }

    /// <summary>Closes the window if it is the current one; otherwise does nothing.</summary>
    public void CloseWindow(CachedContentLink<WindowsEntry> window)
    {
        if (window.Id == CurrentWindow)
            CloseWindow();
    }

    public void CloseAll()
    {
        stack_.Clear();
        CloseWindow();
    }

    public void SetWindow(CachedContentLink<WindowsEntry> window, bool active, bool force)
    {
        if (active)
            OpenWindow(window, force);
        else
            CloseWindow(window);
    }

    [DebugMethod]
    public void OpenWindowDebug(int id, bool force) => OpenWindow(id, force);

    [DebugMethodArguments]
    public void OpenWindowDebugArgs(DebugMethodArguments arguments)
    {
        var windows = arguments.AddArgument(ParameterValueType.Custom, "id");
        foreach (var window in context.FindContent()?.GetSorted<WindowsEntry>() ?? [])
            windows.AddValue($"{window.Title} {window.TechTitle} {window.Id}", window.Id);
    }

    protected override void OnInit()
    {
        uiManager_ = GetSharedObject<UIManager>();
        cameraController_ = GetSharedObject<CameraController>();
        windowTypes_ = context.assemblyScanner.GetTypesMapByNameSafe<IUIWindow>();
        context.events.Subscribe<GlobalWindowRequestEvent>(HandleRequest);
    }

    protected override void OnDispose()
    {
        CloseAll();
        foreach (var window in windows_.Values)
            window.Dispose();
        windows_.Clear();
    }

    private void HandleRequest()
    {
        if (GlobalWindowRequestEvent.windowId == 0)
            CloseAll();
        else
            OpenWindow(GlobalWindowRequestEvent.windowId, GlobalWindowRequestEvent.force);
    }

    private void AddToStack(CachedContentLink<WindowsEntry> window)
    {
        ReorderStack(window);
        stack_.Push(window);
    }

    /// <summary>Takes the window off the stack, with everything above it.</summary>
    private void ReorderStack(CachedContentLink<WindowsEntry> window)
    {
        if (!stack_.Contains(window))
            return;
        while (!stack_.Pop().Equals(window))
        {
        }
    }

    private void OpenWindowNow(CachedContentLink<WindowsEntry> window)
    {
        if (window.Entry is not { } row)
        {
            CloseWindow();
            return;
        }

        // First, because those who hear of the change may use the stack.
        ReorderStack(window);
        if (!TryChange(row.Id, row.HudState) || !TryAnnounce(showsLevel: !row.FullScreenBool))
            return;

        // Without a class of its own, the row still decides about HUD and camera.
        if (!windows_.TryGetValue(row.Id, out var opened)
            && windowTypes_.TryGetValue(row.Id.ToString(CultureInfo.InvariantCulture), out var type))
        {
            var change = changes_;
            opened = Create(type);

            // A new window may open another one, or close itself. It is made anew when it is opened again.
            if (change != changes_)
            {
                opened?.Dispose();
                return;
            }

            if (opened is null)
            {
                CloseWindow();
                return;
            }

            windows_.Add(row.Id, opened);
        }

        currentWindow_ = opened;
        opened?.SetActive(true);
    }

    /// <summary>Creates the window. If that fails, reports it and returns null.</summary>
    private UIWindow? Create(Type type)
    {
        var window = (UIWindow)Activator.CreateInstance(type)!;
        try
        {
            window.Init(context);
            window.Instantiate();
            return window;
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, $"{type.Name} cannot be shown", this, null, exception);
            window.Dispose();
            return null;
        }
    }

    /// <summary>Hides the window on the screen and sets the HUD state. Returns false if that has made somebody open or close another window.</summary>
    private bool TryChange(int id, ContentLink<HudStateEntry> hudState)
    {
        var change = ++changes_;
        CurrentWindow = id;
        var hidden = currentWindow_;
        currentWindow_ = null;
        if (hidden is not null)
            new Action<bool>(hidden.SetActive).SafeInvoke(false);
        if (change == changes_)
            uiManager_.UpdateHud(hudState, HudLayer.ByWindow);
        return change == changes_;
    }

    /// <summary>Raises the event, then shows or hides the level. Returns false if a handler has opened or closed another window.</summary>
    private bool TryAnnounce(bool showsLevel)
    {
        var change = changes_;
        context.InvokeEventInParents<GlobalWindowsEvent>();
        if (change == changes_)
            cameraController_.ToggleRenderer(showsLevel);
        return change == changes_;
    }
}
