/*
 * ButtonSound starts as 11 and takes whatever TryGetInt returns when the settings are
 * deserialized.
 */
using ContentSettingsModule;

namespace AudioModule;

public sealed class AudioSettingsEntry : SettingsItem
{
    public int ButtonSound = 11;

    public override void Deserialize()
    {
        ButtonSound = TryGetInt(nameof(ButtonSound), ButtonSound);
        base.Deserialize();
    }
}
