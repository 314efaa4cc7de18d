using UIActionsBusModule;
using Uimodule;

namespace QuarnGameUI;

/// <summary>The HUD button that opens the options.</summary>
public sealed class SettingsWidgetController : HudWidget<SettingsWidgetHierarchy>
{
    public override string ElementId => QuarnGameUiUiElement.SettingsButton;

    protected override void OnSetContext() =>
        AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(hierarchy_.SettingsButton, SettingsButtonClicked));

    private void SettingsButtonClicked()
    {
        // The level may have ended between press and release; the options would take the result's place.
        if (IsActive)
            context.GetSharedObject<WindowsManager>().OpenWindow(QuarnGameUiWindows.QuarnSettings, force: true);
    }
}
