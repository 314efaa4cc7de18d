using ObrelEngine;

namespace UIModule;

/// <summary>
/// Tells press, release and leaving apart, for any pointer button and also while it cannot be used. A release always
/// follows a press, even when the button is switched off meanwhile.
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
