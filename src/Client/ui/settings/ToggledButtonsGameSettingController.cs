using UIActionsBusModule;

namespace UIModule;

/// <summary>A switch of two buttons, so that it acts through the bus like all others.</summary>
public sealed class ToggledButtonsGameSettingController : GameSettingController<bool>
{
    public ToggledButtonsGameSettingController(ToggledButtonsGameSettingHierarchy hierarchy, string settingId, Context context)
        : base(hierarchy.title, settingId, context)
    {
        var bus = context.GetSharedObject<ActionsBusController>();
        var elementId = setting_.Entry?.UiElement.Entry?.TechTitle ?? UiUiElement.CommonButton;
        AddDisposable(bus.Register(elementId, hierarchy.activeButton, () => Write(false)));
        AddDisposable(bus.Register(elementId, hierarchy.inactiveButton, () => Write(true)));
        Follow(isOn =>
        {
            hierarchy.activeButton.SceneObject.SetActive(isOn);
            hierarchy.inactiveButton.SceneObject.SetActive(!isOn);
        });
    }
}
