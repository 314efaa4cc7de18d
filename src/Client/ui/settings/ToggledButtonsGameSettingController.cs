/*
 * Presents an on/off setting as two buttons, of which one is visible at a time. A click only
 * writes the setting; the change then comes back through Follow, which swaps the buttons.
 */
using UIActionsBusModule;
using UimoduleContent;

namespace UIModule;

/// <summary>A toggle made of two buttons, so that it goes through the actions bus like all other buttons.</summary>
public sealed class ToggledButtonsGameSettingController : GameSettingController<bool>
{
    public ToggledButtonsGameSettingController(ToggledButtonsGameSettingHierarchy hierarchy, string settingId, Context context)
        : base(hierarchy.title, settingId, context)
    {
        var bus = context.GetSharedObject<ActionsBusController>();
        CachedContentLink<UiElementEntry> element = setting_.Entry?.UiElement ?? 0;
        // Both buttons share the element named by the setting's content; without such an entry
        // they count as a common button.
        var elementId = element.Entry?.TechTitle ?? UiUiElement.CommonButton;
        // Each button writes a fixed value instead of inverting the current one, so a repeated
        // click changes nothing more.
        AddDisposable(bus.Register(elementId, hierarchy.activeButton, () => Write(false)));
        AddDisposable(bus.Register(elementId, hierarchy.inactiveButton, () => Write(true)));
        Follow(isOn =>
        {
            hierarchy.activeButton.SceneObject.SetActive(isOn);
            hierarchy.inactiveButton.SceneObject.SetActive(!isOn);
        });
    }
}
