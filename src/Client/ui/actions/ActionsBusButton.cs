using ObrelEngine;

namespace UIActionsBusModule;

/// <summary>An ordinary click button on the actions bus.</summary>
public class ActionsBusButton : ActionsBusElement
{
    protected Button? button_;
    protected Action? handler_;

    public ActionsBusButton(ActionsBusController controller, string elementId, Button button, Action handler)
        : base(controller, elementId)
    {
        button_ = button;
        handler_ = handler;
        AddClickHandler();
    }

    public override SceneObject? SceneObject => button_.OrNone()?.SceneObject;

    public override void TryInvoke()
    {
        if (handler_ is null)
            return;
        handler_.SafeInvoke();
        controller_.InvokeElement(this, true);
    }

    protected virtual void AddClickHandler() => button_!.Clicked += Handle;

    /// <summary>Handles a click. The event is raised last, even if the handler has closed the screen that holds this button.</summary>
    protected virtual void Handle()
    {
        if (checkEnabled?.Invoke(this) != true)
            return;
        handler_.SafeInvoke();
        controller_.InvokeElement(this, true);
    }

    protected virtual void RemoveHandlers()
    {
        if (button_.Exists())
            button_.Clicked -= Handle;
    }

    protected override void OnDispose()
    {
        RemoveHandlers();
        button_ = null;
        handler_ = null;
    }
}
