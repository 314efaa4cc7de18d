using ObrelEngine;
using UIModule;

namespace UIActionsBusModule;

/// <summary>A button with one handler for press and one for release. Every press is followed by a release, even while the bus is locked.</summary>
public sealed class ActionsBusHoldButton : ActionsBusButton
{
    /// <summary>Keeps the button held when the pointer leaves it.</summary>
    public bool IgnoreButtonExit;

    private readonly HoldButton holdButton_;
    private Action? upHandler_;
    private bool pressed_;

    public ActionsBusHoldButton(ActionsBusController controller, string elementId, HoldButton button, Action downHandler, Action upHandler)
        : base(controller, elementId, button, downHandler)
    {
        holdButton_ = button;
        upHandler_ = upHandler;
        button.OnButtonDown += Handle;
        button.OnButtonUp += HandleUp;
        button.OnButtonExit += HandleExit;
    }

    protected override void AddClickHandler()
    {
    }

    protected override void Handle()
    {
        base.Handle();
        pressed_ = !Disposed;
    }

    protected override void RemoveHandlers()
    {
        holdButton_.OnButtonDown -= Handle;
        holdButton_.OnButtonUp -= HandleUp;
        holdButton_.OnButtonExit -= HandleExit;
        upHandler_ = null;
        pressed_ = false;
    }

    private void HandleUp()
    {
        if (!pressed_)
            return;
        pressed_ = false;
        upHandler_.SafeInvoke();
        controller_.InvokeElement(this, true);
    }

    private void HandleExit()
    {
        if (!IgnoreButtonExit)
            HandleUp();
    }
}
