/*
 * Binds a slider or toggle to a player's setting in both directions. The base class finds the
 * setting and fills in the title; Follow carries the setting's value to the control, and Write
 * carries the control's value back. The subscriptions belong to the controller's disposable list.
 */
using GameSettingsCommon;

namespace UIModule;

/// <summary>Keeps a UI control in sync with one of the player's settings.</summary>
public abstract class GameSettingController<T> : DisposableList
{
    protected readonly IGameSetting<T> setting_;

    protected GameSettingController(Label title, string settingId, Context context)
    {
        // Throws on a null lookup, so derived constructors can rely on setting_.
        setting_ = context.GetSharedObject<GameSettingsManager>().GetSetting<IGameSetting<T>>(settingId)
            ?? throw new ArgumentException($"There is no setting \"{settingId}\" of type {typeof(T).Name}.", nameof(settingId));
        title.Text = setting_.Entry?.Title ?? "";
    }

    /// <summary>Shows the value now, and after each change.</summary>
    protected void Follow(Action<T> show)
    {
        show(setting_.Value);
        // Adding and removing use the same delegate instance, without which the removal would find
        // nothing.
        Subscribe(() => setting_.ChangedEvent += show, () => setting_.ChangedEvent -= show);
    }

    protected void Write(T value) => setting_.Value = value;
}

public sealed class SliderGameSettingController : GameSettingController<float>
{
    public SliderGameSettingController(SliderGameSettingHierarchy hierarchy, string settingId, Context context)
        : base(hierarchy.title, settingId, context)
    {
        // Follow comes before the subscription below, so showing the initial value is not written
        // back as a choice of the player.
        Follow(value => hierarchy.slider.Value = value);
        Subscribe(() => hierarchy.slider.Changed += Write, () => hierarchy.slider.Changed -= Write);
    }
}

public sealed class ToggleGameSettingController : GameSettingController<bool>
{
    public ToggleGameSettingController(ToggleGameSettingHierarchy hierarchy, string settingId, Context context)
        : base(hierarchy.title, settingId, context)
    {
        // As with the slider, the stored value is shown before the toggle's changes are listened
        // to.
        Follow(value => hierarchy.toggle.IsOn = value);
        Subscribe(() => hierarchy.toggle.Changed += Write, () => hierarchy.toggle.Changed -= Write);
    }
}
