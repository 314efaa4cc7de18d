/*
 * Passes the clicks that Control detects on to the subscribers of Clicked.
 */
namespace Quarn.Engine;

public class Button : Control
{
    public event Action? Clicked;

    public void ClearClicked() => Clicked = null;

    protected override void OnClicked(PointerEvent e) => Clicked?.Invoke();
}
