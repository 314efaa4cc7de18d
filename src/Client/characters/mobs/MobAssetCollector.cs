/*
 * Turns an item into assets at the end of the given list. A carried mob becomes one asset that
 * wraps it, while another item gives up to two, its animation before its model, and then the same
 * for each connected item. All go through Append, which clears the slot if asked, adds the asset
 * and links it to its parent.
 */
using Inventory;

namespace MobGraphics;

/// <summary>Lists the bundles that items bring to a mob.</summary>
internal readonly struct MobAssetCollector(MobViewController mob, IList<MobAsset> assets)
{
    /// <summary>Adds the item's assets and those of its connected items, which are removed together with it.</summary>
    /// <param name="replace">Removes what is in the item's slot first.</param>
    public void Add(IMobItem item, bool replace)
    {
        if (item is MobViewController carried)
        {
            AddCarried(carried, replace);
            return;
        }

        var entry = (IItemEntry)item;
        AddOwn(entry, replace, parent: null);
        // A connected item in the same slot must not replace, or it would remove what the item
        // itself has just added. The parent is looked up anew each time, so two connected items
        // can form a chain of links.
        foreach (var connected in entry.GetConnectedItems(new ConnectItemArgs { mask = mob.itemMask }))
            AddOwn(connected, replace && connected.Slot != entry.Slot, assets.LastOrDefault());
    }

    private void AddCarried(MobViewController carried, bool replace)
    {
        var asset = new MobAsset(carried) { slotId = carried.Slot.Id };
        asset.GetChildInstance();
        Append(asset, replace, parent: null);
    }

    private void AddOwn(IItemEntry item, bool replace, MobAsset? parent)
    {
        if (item.Animation.Entry is { } animation && animation.TryGetFullBundlePath(out var path))
            Append(new MobAsset(path, MobAssetType.Animation) { slotId = item.Slot.Id, rootMotion = animation.RootMotionBool }, replace, parent);
        if (item.ModelId.Entry is not { } model || !model.TryGetFullBundlePath(out path))
            return;

        var isRig = item.Slot.Entry is { RigBool: true };
        var type = isRig ? MobAssetType.Rig : MobAssetType.Model;
        Append(new MobAsset(path, type) { slotId = item.Slot.Id, Anchor = model.Anchor.Entry?.TechTitle }, replace, parent);
        if (isRig)
            mob.ModelId = model;
    }

    private void Append(MobAsset asset, bool replace, MobAsset? parent)
    {
        // Clearing has to come before the add, or the new asset could go with the old ones.
        if (replace)
            mob.RemoveItem(asset.slotId, asset.animation);
        assets.Add(asset);
        parent?.AddLinked(asset);
    }
}
