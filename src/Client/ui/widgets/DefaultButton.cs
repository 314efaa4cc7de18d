namespace UIModule;

/// <summary>The main button of a screen. Keyboard and gamepad press it, too, whenever the pointer could.</summary>
public sealed class DefaultButton : Button
{
    protected override void Update()
    {
        if (!Input.KeyWentDown(KeyCode.Return) && !Input.KeyWentDown(KeyCode.KeypadEnter) && !Input.KeyWentDown(KeyCode.GamepadSouth))
            return;
        var middle = ((RectTransform)Transform).PixelRect.Center;
        if (IsUsable && ReferenceEquals(Canvas.ElementAt(middle), SceneObject))
            OnClicked(new PointerEvent(-1, 0, middle));
    }
}
