/*
 * Binds each given button to one handler through ActionsBusController and remembers it, so that
 * SetInteractable can switch them together. The bindings are registered with the DisposableList
 * base.
 */
using UIActionsBusModule;

namespace UIModule;

/// <summary>Binds one handler to all buttons that close a window.</summary>
public sealed class CloseButtonController : DisposableList
{
    private readonly Context context_;
    private readonly Action handler_;
    private readonly List<Button> buttons_ = [];

    public CloseButtonController(Context context, Action handler, CloseButtonHierarchy hierarchy)
        : this(context, handler, [hierarchy.mainButton, .. hierarchy.additionalButtons])
    {
    }

    public CloseButtonController(Context context, Action handler, params Button?[] buttons)
    {
        context_ = context;
        handler_ = handler;
        foreach (var button in buttons)
            AddButton(button);
    }

    public void AddButton(Button? button)
    {
        // A missing button is skipped, so a hierarchy may leave its main button empty.
        if (!button.Exists())
            return;
        AddDisposable(context_.GetSharedObject<ActionsBusController>().CommonButton(button, handler_));
        buttons_.Add(button);
    }

    /// <summary>
    /// Reaches only the buttons added so far; a later one keeps its own state.
    /// </summary>
    public void SetInteractable(bool state)
    {
        foreach (var button in buttons_)
            button.Interactable = state;
    }
}
