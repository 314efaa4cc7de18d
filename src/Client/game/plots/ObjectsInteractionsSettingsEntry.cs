/*
 * Reads three interaction settings, each under a key equal to its own field name, so renaming a
 * field also changes the key. The fallback of 2 matches the initial values.
 */
using ContentSettingsModule;

namespace ObjectsInteractionsModule;

public sealed class ObjectsInteractionsSettingsEntry : SettingsItem
{
    public int Interactions_ObjectReleaseInterval = 2;
    public float Interactions_LinePointsInterval = 2;
    public float Money_CollectRange = 2;

    public override void Deserialize()
    {
        Interactions_ObjectReleaseInterval = TryGetInt(nameof(Interactions_ObjectReleaseInterval), 2);
        Interactions_LinePointsInterval = TryGetFloat(nameof(Interactions_LinePointsInterval), 2);
        Money_CollectRange = TryGetFloat(nameof(Money_CollectRange), 2);
        base.Deserialize();
    }
}
