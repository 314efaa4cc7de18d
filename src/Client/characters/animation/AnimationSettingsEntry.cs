/*
 * Reads animation ids from the content settings. Each field's name is also its key, so renaming
 * one changes the lookup, and its initial value is passed as the fallback.
 */
using ContentSettingsModule;

namespace AnimationsModule;

public sealed class AnimationSettingsEntry : SettingsItem
{
    public int ANIMATIONS_ID_MELEE = 2;
    public int ANIMATIONS_ID_MELEE_ITEM;
    public int ANIMATIONS_ID_RUN = 1;

    public override void Deserialize()
    {
        ANIMATIONS_ID_RUN = TryGetInt(nameof(ANIMATIONS_ID_RUN), ANIMATIONS_ID_RUN);
        ANIMATIONS_ID_MELEE = TryGetInt(nameof(ANIMATIONS_ID_MELEE), ANIMATIONS_ID_MELEE);
        ANIMATIONS_ID_MELEE_ITEM = TryGetInt(nameof(ANIMATIONS_ID_MELEE_ITEM), ANIMATIONS_ID_MELEE_ITEM);
        base.Deserialize();
    }
}
