using ObrelEngine;

namespace UIModule;

/// <summary>
/// A button with separate press, release and exit events, raised for any pointer button and even while it is not interactable. A release always
/// follows a press, even if the button is disabled meanwhile.
/// </summary>
public sealed class HoldButton : Button
{
    public event Action? OnButtonUp;

    public event Action? OnButtonDown;

    public event Action? OnButtonExit;

    protected override void OnPressed(PointerEvent e)
    {
        base.OnPressed(e);
        OnButtonDown.SafeInvoke();
    }

    protected override void OnReleased(PointerEvent e)
    {
        base.OnReleased(e);
        OnButtonUp.SafeInvoke();
    }

    protected override void OnExited(PointerEvent e)
    {
        base.OnExited(e);
        OnButtonExit.SafeInvoke();
    }
}
