/*
 * Takes the auto-save interval from settings, looked up under the field's own name.
 */
using ContentSettingsModule;

namespace SaveSystem;

public sealed class SaveSystemSettingsEntry : SettingsItem
{
    /// <summary>In seconds.</summary>
    public int AutoSaveInterval = 5;

    public override void Deserialize()
    {
        // Renaming the field also changes the key.
        AutoSaveInterval = TryGetInt(nameof(AutoSaveInterval), 5);
        base.Deserialize();
    }
}
