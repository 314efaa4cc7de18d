using Inventory;

/// <summary>Registers the "item" rows under <see cref="IItemEntry"/>, too, after each load of the deploy.</summary>
public sealed class InventoryAliasPlugin : ExecutorAddon
{
    public override void Execute(Context context) =>
        context.events.Subscribe<DeployLoaded>(() => InventoryAlias.OnDeployLoaded(context));
}

public static class InventoryAlias
{
    public static void OnDeployLoaded(Context context)
    {
        Content content = context.content!;
        if (!content.findEntryMap.TryAdd(typeof(IItemEntry), id => content.Get<ItemEntry>(id)))
            return;
        var items = new OrderedDictionary<int, IItemEntry>();
        foreach (ItemEntry item in content.GetMap<ItemEntry>().Values)
            items[item.Id] = item;
        content.tables[typeof(IItemEntry)] = items;
    }
}
