using UIActionsBusModule;

namespace ObrelEngine.Utils;

/// <summary>The "debug" button at the left edge of the screen, and the menu that it opens. Switches itself off in release builds.</summary>
public sealed class DebugMethodCallerRuntimeWindow : Component
{
    private const int Border = 100;
    private const int ButtonFontSize = 30;
    private const int MessageTop = 20;
    private const int MessageHeight = 60;

    [Stored] public bool enableInEditor = true;

    /// <summary>Objects that are deactivated while the menu is open.</summary>
    [Stored] public SceneObject?[] hideOnOpen = [];

    private DebugMethodCallerUi? ui_;
    private bool enabled_;
    private GuiStyle? buttonStyle_;
    private GuiStyle? openButtonStyle_;

    /// <summary>Set while the request for permissions runs.</summary>
    private IPermissionHelper? helper_;

    /// <summary>A callback that draws in the menu's area, with its styles, while the menu is closed.</summary>
    internal Action<DebugStyles>? Overlay { get; set; }

    /// <summary>Null until the menu has been opened.</summary>
    internal DebugMethodCallerUi? Ui => ui_;

    internal DebugMessageLine Messages { get; } = new();

    private static Rect Area => new(Border, Border, Math.Max(0, Screen.Width - 2 * Border), Math.Max(0, Screen.Height - 2 * Border));

    [DebugMethod("Kill Debug Panel", DebugMethodCategory.Profiling)]
    public static void KillDebugPanel() => Destroy(Scenes.FindFirst<DebugMethodCallerRuntimeWindow>()?.SceneObject);

    protected override void OnValidate()
    {
        if (CompileConstants.EDITOR && Application.IsPlaying && enableInEditor)
            Enabled = true;
    }

    protected override void Start()
    {
        if (CompileConstants.RELEASE || (CompileConstants.EDITOR && !enableInEditor))
            Enabled = false;
    }

    protected override void Update() => ui_?.Update();

    protected override void OnGui()
    {
        if (CompileConstants.RELEASE)
            return;
        if (enabled_)
            RenderMenu();
        else
            RenderOverlay();

        // After the area, whose ground reaches beyond it and would cover the button's edge.
        buttonStyle_ ??= new GuiStyle(Gui.ButtonStyle) { FontSize = ButtonFontSize };
        openButtonStyle_ ??= DebugStyles.Chosen(buttonStyle_);
        if (Gui.Button(new Rect(0, Border, Border, Border), "debug", enabled_ ? openButtonStyle_ : buttonStyle_))
        {
            enabled_ = !enabled_;
            Switch();
        }
    }

    protected override void OnDestroy()
    {
        if (!enabled_)
            return;
        enabled_ = false;
        Switch();
    }

    private static IPermissionHelper GetHelper() => new AndroidPermissionHelper();

    private void RenderMenu()
    {
        if (ui_ is not null)
        {
            Messages.Render(Area with { Y = MessageTop, Height = MessageHeight });
            ui_.Styles.screenBorder = Border;
            using var area = Gui.Area(Area);
            ui_.Render();
        }
        else if (helper_ is null)
        {
            // Set first: where nothing has to be asked, the callback runs inside Ask.
            helper_ = GetHelper();
            helper_.Ask(CreateUI);
        }
    }

    private void RenderOverlay()
    {
        if (Overlay is null || ui_ is null)
            return;
        using var area = Gui.Area(Area);
        Overlay(ui_.Styles);
    }

    /// <summary>Hides and locks the game's interface, or brings it back. On a restart, both may be gone already.</summary>
    private void Switch()
    {
        foreach (var hidden in hideOnOpen)
            hidden.OrNone()?.SetActive(!enabled_);
        if (Context.root is { } root && root.TryFindServiceDebug<ActionsBusController>(out var actions))
            actions.SetLocked(enabled_, enabled_);
        Messages.Listen(enabled_);
    }

    private void CreateUI()
    {
        var prefs = new JsonPrefs();
        prefs.Load(helper_!.GetPath());
        ui_ = new DebugMethodCallerUi(new DebugEnvironment { context = Context.root, layout = new DebugRuntimeLayout(), prefs = prefs, runtime = true });
        helper_ = null;
    }
}
