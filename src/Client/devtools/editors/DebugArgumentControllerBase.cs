namespace ObrelEngine.Utils;

/// <summary>
/// The editor of one argument of a debug method: holds its value, draws it, and keeps it in the menu's preferences.
/// The id of a subclass is the name of the type that it edits.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class DebugArgumentControllerBase
{
    private const float SmallestFontShare = 0.5f;

    public string argumentName = "";

    /// <summary>The name of the preset that this editor holds, if it holds one.</summary>
    public string? valueName;

    /// <summary>The position of the parameter.</summary>
    public int index;

    /// <summary>The key in the preferences.</summary>
    public string key = "";

    /// <summary>Set by the menu before drawing.</summary>
    public DebugStyles styles = null!;

    protected DebugEnvironment environment_ = null!;

    public abstract object? AsObject { get; }

    public object? Value => AsObject;

    /// <summary>The width that the input field asks for.</summary>
    protected abstract float InputWidth { get; }

    /// <summary>The indent of a row's wrapped lines, which begin below its button.</summary>
    private float Indent => styles.Square + Gui.Gap;

    public void SetEnvironment(DebugEnvironment environment) => environment_ = environment;

    /// <summary>Draws the editor in the current row, wrapping to a new line if the row is full.</summary>
    /// <param name="fixedValue">Shows only the preset's name, or its value when <paramref name="guiName"/> is empty.</param>
    public void OnGui(bool fixedValue, string? guiName, GuiStyle labelStyle)
    {
        if (fixedValue)
        {
            RenderPreset(FormattableString.Invariant($"[{(string.IsNullOrEmpty(guiName) ? Value : guiName)}]"), labelStyle);
            return;
        }

        Gui.Wrap(labelStyle.WidthOf(argumentName) + Gui.Gap + InputWidth, Indent);
        Gui.Label(argumentName, labelStyle);
        using var id = Gui.Id(argumentName);
        if (!OnEditorGui())
            RenderInput();
    }

    /// <summary>Lets a tool draw a field of its own. Returning true skips <see cref="RenderInput"/>.</summary>
    public virtual bool OnEditorGui() => false;

    public abstract void RenderInput();

    /// <summary>Takes the value of a preset.</summary>
    public abstract void TryRead(object? value);

    public abstract void TrySave();

    public abstract void TryRestore();

    /// <summary>Draws a preset's name. One that is too long even for its own line gets a smaller font.</summary>
    private void RenderPreset(string text, GuiStyle style)
    {
        var width = style.WidthOf(text);
        Gui.Wrap(width, Indent);
        var free = Gui.FreeWidth;
        if (width > free)
            style = new GuiStyle(style) { FontSize = (int)(style.FontSize * Math.Max(free / width, SmallestFontShare)) };
        Gui.Label(text, style, Math.Min(width, free));
    }
}
