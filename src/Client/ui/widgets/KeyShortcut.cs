using System.Numerics;

namespace UIModule;

/// <summary>Which keys press a control. Of two controls that share their keys, the one with the earlier role is pressed.</summary>
public enum ShortcutRole
{
    /// <summary>Enter, or the gamepad's south button: the main button of a screen.</summary>
    Confirm,

    /// <summary>The same keys as <see cref="Confirm"/>: a toggle that has to be on before the main button works.</summary>
    Agree,

    /// <summary>Escape, or the gamepad's Start.</summary>
    Close,

    /// <summary>The same keys as <see cref="Close"/>, while there is nothing to close.</summary>
    Pause,
}

/// <summary>Lets keyboard and gamepad click the control of this object, whenever the pointer could. One key press is one click.</summary>
public sealed class KeyShortcut : Component
{
    private static int lastClickFrame_;

    [Stored] public ShortcutRole role = ShortcutRole.Confirm;

    private Vector2 place_;

    /// <summary>False while its window slides in.</summary>
    private bool standsStill_;

    private bool KeyWentDown => role is ShortcutRole.Confirm or ShortcutRole.Agree
        ? Input.KeyWentDown(KeyCode.Return) || Input.KeyWentDown(KeyCode.KeypadEnter) || Input.KeyWentDown(KeyCode.GamepadSouth)
        : Input.KeyWentDown(KeyCode.Escape) || Input.KeyWentDown(KeyCode.GamepadStart);

    /// <summary>
    /// While a window slides in, its keys close it but confirm nothing: after a slow frame, the key may have been pressed before the window came up.
    /// </summary>
    private bool IsReady => standsStill_ || role is ShortcutRole.Close or ShortcutRole.Pause;

    private Control Control => SceneObject.GetComponent<Control>()!;

    protected override void Update()
    {
        if (!KeyWentDown || lastClickFrame_ == Time.FrameCount)
            return;
        lastClickFrame_ = Time.FrameCount;
        ClickFirst();
    }

    protected override void LateUpdate()
    {
        var place = ((RectTransform)Transform).PixelRect.Center;
        (standsStill_, place_) = (place == place_, place);
    }

    private static void ClickFirst()
    {
        List<KeyShortcut> all = [];
        Scenes.FindAll(all);
        all.Where(shortcut => shortcut.KeyWentDown && shortcut.IsReady && shortcut.Control.IsReachable).MinBy(shortcut => shortcut.role)?.Control.Click();
    }

    [ResetsStatics]
    private static void ResetStatics() => lastClickFrame_ = 0;
}
