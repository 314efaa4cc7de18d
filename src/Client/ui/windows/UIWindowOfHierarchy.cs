using UIActionsBusModule;
using UIModule;

namespace Uimodule;

/// <summary>A window whose view is the template with a component <typeparamref name="T"/>.</summary>
public abstract class UIWindow<T> : UIWindow where T : Component
{
    protected T hierarchy_ = null!;
    protected SceneObjectActivator activator_ = null!;
    protected ActionsBusController actionsBus_ = null!;

    protected virtual WidgetLayer Layer => WidgetLayer.MiddleWindow;

    public override void Instantiate()
    {
        actionsBus_ = context.GetSharedObject<ActionsBusController>();
        hierarchy_ = CanvasUtils.AddWidget<T>(context, Layer, false)
            ?? throw new InvalidOperationException($"{GetType().Name} has no template with {typeof(T).Name}.");
        activator_ = AddDisposable(new SceneObjectActivator(hierarchy_, true));
        OnInstantiate();
    }

    protected override void OnSetActive(bool active) => activator_.SetActiveSafe(active);

    /// <summary>The place to connect buttons and to fill labels that never change.</summary>
    protected virtual void OnInstantiate()
    {
    }

    /// <summary>Called when the player closes the window, or one of its buttons does.</summary>
    protected virtual void OnClose()
    {
    }

    protected void AddButton(Button button, Action action) => AddDisposable(actionsBus_.CommonButton(button, action));

    protected void AddCloseButton(Button button, bool closeAll) => AddButton(button, closeAll ? CloseAll : Close);

    protected void Close()
    {
        OnClose();
        context.GetSharedObject<WindowsManager>().CloseWindow();
    }

    /// <summary>Closes this window and clears the stack of waiting windows.</summary>
    protected void CloseAll()
    {
        OnClose();
        context.GetSharedObject<WindowsManager>().CloseAll();
    }
}
