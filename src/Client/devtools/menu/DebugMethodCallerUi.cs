using System.Globalization;
using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>Draws the debug menu and keeps its state: scale, filter, tab and the rows of the registry.</summary>
public sealed class DebugMethodCallerUi
{
    private const string ScaleKey = "DebugMethodCallerUiscale";
    private const string FavoritesTab = "favorites";
    private const float TabSpace = 10;
    private const int ToolStarWidth = 15;

    /// <summary>With room for fewer lines below the header, the header scrolls together with the rows.</summary>
    private const int LeastListLines = 3;

    private static readonly float[] scales_ = [0.5f, 0.75f, 1, 1.25f, 1.5f, 2, 2.5f, 3];
    private static readonly string[] scaleCaptions_ = Array.ConvertAll(scales_, scale => FormattableString.Invariant($"x{scale}"));

    /// <summary>A callback that requests a repaint, for a host that draws only on demand.</summary>
    public Action? onRepaint;

    private readonly Dictionary<Color, GuiStyle> colorStyles_ = [];
    private readonly bool runtime_;
    private readonly DebugEnvironment environment_;

    /// <summary>The selected tab; null for the favourites.</summary>
    private DebugMethodCategory? currentCategory_;
    private DebugMethodCaller? currentCaller_;
    private DebugMethodCaller? loadingCaller_;
    private DebugStyles? styles_;
    private FilterUtility<DebugMethodMeta> filter_ = null!;
    private volatile bool repaintPending_;
    private Vector2 scroll_;

    /// <summary>The scale and screen size at which the header last left too little room for the rows.</summary>
    private (float Scale, int Width, int Height) crampedLayout_;

    /// <summary>The filter text for which the captions were last highlighted.</summary>
    private string? filterValue_;

    public DebugMethodCallerUi(DebugEnvironment environment)
    {
        environment_ = environment;
        runtime_ = environment.runtime;
        environment.prefs.Load(null);
    }

    public DebugStyles Styles => styles_ ?? InitGui();

    /// <summary>The last exception that ended a pass. The menu reports none, since it would come again in every frame.</summary>
    internal Exception? LastFailure { get; private set; }

    /// <summary>The registry whose rows are shown.</summary>
    internal DebugMethodCaller? Caller => currentCaller_;

    private (float Scale, int Width, int Height) Layout => (Styles.scale, Screen.Width, Screen.Height);

    private bool HeaderScrolls => Layout == crampedLayout_;

    /// <summary>Starts loading a new registry. The rows of the old one stay until it has loaded.</summary>
    public void Init()
    {
        loadingCaller_?.Progressed -= HandleProgressed;
        currentCaller_?.Progressed -= HandleProgressed;
        loadingCaller_ = new DebugMethodCaller(environment_);
        loadingCaller_.Progressed += HandleProgressed;
        filter_ = new FilterUtility<DebugMethodMeta>(environment_);
    }

    /// <summary>Call it once a frame.</summary>
    public void Update()
    {
        if (loadingCaller_ is { loaded: true })
        {
            (currentCaller_, loadingCaller_) = (loadingCaller_, null);
            currentCaller_.methods.ForEach(controller => controller.RestoreArgumentValues());
            RefreshArguments();
            repaintPending_ = true;
        }

        if (currentCaller_ is not null && filter_.Value != filterValue_)
        {
            filterValue_ = filter_.Value;
            currentCaller_.methods.ForEach(Mark);
        }

        if (repaintPending_)
        {
            repaintPending_ = false;
            onRepaint?.Invoke();
        }
    }

    public void RefreshArguments()
    {
        currentCaller_?.Link();
        LoadFavorites();
    }

    public void LoadFavorites() =>
        currentCaller_?.methodsWithArguments.ForEach(row => FavoriteToggleGuiUtility.LoadFavoriteValue(row, environment_.prefs));

    /// <summary>Draws one GUI pass. An exception ends the pass, and the next one starts afresh.</summary>
    public void Render()
    {
        try
        {
            RenderMenu();
        }
        catch (Exception failure)
        {
            LastFailure = failure;
        }
    }

    /// <summary>Returns the default scale for the screen's DPI, used until one is chosen.</summary>
    internal static float DefaultScale(float dpi) => dpi < 30 ? 1 : scales_[(int)MathF.Round((dpi - 30) / 550) % scales_.Length];

    private void HandleProgressed() => repaintPending_ = true;

    private void Mark(DebugMethodController controller) => controller.content = filter_.MarkItem(controller.guiName);

    private DebugStyles InitGui()
    {
        // The file is edited by hand. A scale far beyond the buttons' would leave none of them in reach.
        var stored = environment_.prefs.GetFloat(ScaleKey);
        var scale = stored > 0.1f ? Math.Min(stored, scales_[^1]) : DefaultScale(Screen.Dpi);
        var styles = runtime_ ? DebugStyles.ForRuntime(scale) : new DebugStyles { scale = scale };
        styles.screenBorder = styles_?.screenBorder ?? 0;
        colorStyles_.Clear();
        return styles_ = styles;
    }

    private void RenderMenu()
    {
        // Rows always leave room for the scrollbar, so that they don't wrap anew when it appears.
        var rowWidth = Gui.FreeWidth - Styles.verticalScrollbar.FixedWidth - Gui.Gap;
        if (HeaderScrolls)
        {
            using var pageId = Gui.Id("page");
            using var page = Styles.Scroll(ref scroll_);
            if (RenderHeader(rowWidth) is { } shown)
                RenderMethods(shown, rowWidth);
            return;
        }

        var layout = Layout;
        if (RenderHeader(Screen.Width - 2 * Styles.screenBorder) is not { } caller)
            return;

        // The pass in which a scale is chosen mixes two sizes, and is no measure of either.
        if (layout == Layout && Gui.FreeHeight < LeastListLines * Styles.Square)
            (crampedLayout_, scroll_) = (layout, default);
        using var id = Gui.Id("rows");
        using var list = Styles.Scroll(ref scroll_);
        RenderMethods(caller, rowWidth);
    }

    /// <returns>The registry whose rows follow; null while there are none.</returns>
    private DebugMethodCaller? RenderHeader(float width)
    {
        if (runtime_)
            RenderScale(width);
        if (Gui.Button("Refresh", Styles.button))
            Init();
        if (currentCaller_ is null && loadingCaller_ is null)
        {
            Init();
            return null;
        }

        if (loadingCaller_ is not null)
            Gui.Label(string.Format(CultureInfo.InvariantCulture, "Scanning {0:P}", loadingCaller_.progress), Styles.label);
        if (currentCaller_ is not { methodsWithArguments.Count: > 0 } caller)
            return null;

        filter_.styles = Styles;
        using (Gui.Row(width))
            filter_.Render();
        if (loadingCaller_ is null)
            RenderCategories(caller, width);
        return caller;
    }

    private void RenderScale(float width)
    {
        using var row = Gui.Row(width);
        for (var i = 0; i < scales_.Length; i++)
        {
            if (!RenderChoice(scaleCaptions_[i], scales_[i] == Styles.scale))
                continue;
            environment_.prefs.SetFloat(ScaleKey, scales_[i]);
            InitGui();
            return;
        }
    }

    private void RenderCategories(DebugMethodCaller caller, float width)
    {
        using var row = Gui.Row(width);
        RenderCategory(null, FavoritesTab);
        foreach (var category in caller.categories)
            RenderCategory(category, Enum.GetName(category)!);
    }

    private void RenderCategory(DebugMethodCategory? category, string name)
    {
        var selected = currentCategory_ == category;
        if (runtime_ ? RenderChoice(name, selected) : Gui.Toggle(selected, name, Styles.toggle) && !selected)
        {
            currentCategory_ = category;
            if (!HeaderScrolls)
                scroll_ = default;
            filter_.Clear();
        }

        Gui.Space(TabSpace);
    }

    /// <summary>Draws one button of a wrapping row. Each is as wide as it is in bold, so that none moves when another is chosen.</summary>
    private bool RenderChoice(string caption, bool selected)
    {
        var width = Styles.buttonBold.WidthOf(caption);
        Gui.Wrap(width);
        return Gui.Button(caption, selected ? Styles.buttonBold : Styles.button, width);
    }

    private void RenderMethods(DebugMethodCaller caller, float rowWidth)
    {
        var drawn = 0;
        string? tooltip = null;
        foreach (var row in filter_.Filter(caller.methodsWithArguments, static row => row.hash))
        {
            if (filter_.Empty && !IsInCurrentTab(row))
                continue;
            RenderMethod(caller, row, rowWidth);
            tooltip = row.controller.Tooltip;
            drawn++;
        }

        if (drawn == 1 && !string.IsNullOrEmpty(tooltip))
            Gui.TextArea(tooltip, Styles.input, rowWidth);
    }

    private bool IsInCurrentTab(DebugMethodMeta row) => currentCategory_ is null
        ? row.FavoriteValue
        : row.controller.Category == currentCategory_ && (row.fixedValue is null || row.controller.showUnfiltered);

    private void RenderMethod(DebugMethodCaller caller, DebugMethodMeta row, float width)
    {
        // Controls are told apart by their order. With an id of its own, a row keeps its caret when others come and go.
        using var id = Gui.Id(row.hash);
        using var line = Gui.Row(width);
        FavoriteToggleGuiUtility.RenderFavoriteToggle(row, Styles.label, runtime_ ? (int)Styles.Square : ToolStarWidth, environment_.prefs);
        RenderButton(caller, row);
        RenderArguments(row);
    }

    private void RenderButton(DebugMethodCaller caller, DebugMethodMeta row)
    {
        var controller = row.controller;
        if (controller.guiLabel)
        {
            controller.Invoke(null);
            Gui.Label(controller.label ?? "", Styles.label);
            return;
        }

        if (controller.content is null)
            Mark(controller);
        if (Gui.Button(controller.content!, GetStyle(controller.color)))
            caller.Call(row);
    }

    private GuiStyle GetStyle(Color? color)
    {
        if (color is not { } textColor)
            return Styles.button;
        if (!colorStyles_.TryGetValue(textColor, out var style))
            colorStyles_[textColor] = style = new GuiStyle(Styles.button) { TextColor = textColor };
        return style;
    }

    private void RenderArguments(DebugMethodMeta row)
    {
        var arguments = row.controller.arguments;
        for (var i = 0; i < arguments?.Count; i++)
        {
            var isFixed = row.fixedValue is not null && i == row.argumentIndex;
            var editor = isFixed ? row.fixedValue! : arguments[i].First;
            editor.styles = Styles;
            if (isFixed)
                editor.OnGui(true, filter_.MarkItem(editor.valueName ?? ""), Styles.label);
            else if (row.inputValues is null)
                editor.OnGui(false, null, Styles.label);
            else
                row.inputValues[i] = editor.EditOther(row.inputValues[i], Styles.label);
        }
    }
}
