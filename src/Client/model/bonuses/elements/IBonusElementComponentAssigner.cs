using ObrelEngine.Utils;

namespace Bonuses;

/// <summary>Adds components to new items. Derive from the generic class, which names the controller.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IBonusElementComponentAssigner
{
    void TryAddComponent(ItemModel item, BonusElementController controller);
}

public abstract class IBonusElementComponentAssigner<T> : IBonusElementComponentAssigner where T : BonusElementController
{
    public void TryAddComponent(ItemModel item, BonusElementController controller) => AddComponent(item, (T)controller);

    protected abstract void AddComponent(ItemModel item, T controller);
}
