using System.Collections;
using GraphicsModelUtils;
using ObrelEngine.Utils;

namespace Inventory;

/// <summary>An item's row. Enumerating it yields the items that come with it.</summary>
public partial class ItemEntry : IItemEntry, IWeaponEntry, IItemModelHolderEntry
{
    private const int AnyModeMask = 1;
    private const int PvpMask = 2;
    private const int NotPvpMask = 4;

    /// <summary>The arguments of the latest <see cref="GetConnectedItems"/>, shared by all items: finish enumerating before the next call.</summary>
    public static ConnectItemArgs args;

    public bool HasPvpStats => GetConnectedItems(new ConnectItemArgs { pvp = true }).Any();

    public static int GetMaskValue(bool pvp) => pvp ? PvpMask : NotPvpMask;

    public static bool CheckMask(int linkMask, int value) =>
        linkMask == 0 || value == 0 || (linkMask & AnyModeMask) != 0 || EnumUtils.Contains(linkMask, value);

    public IEnumerable<ItemEntry> GetConnectedItems(ConnectItemArgs args)
    {
        if (args.pvp is { } pvp)
            args.mask = GetMaskValue(pvp);
        ItemEntry.args = args;
        return this;
    }

    public IEnumerator<ItemEntry> GetEnumerator()
    {
        if (args.addSelf)
            yield return this;
        if (ConnectedItem.Entry is { } single)
            yield return single;
        foreach (IContentItemLink link in ConnectedItemList.Links ?? [])
        {
            var row = (ItemConnectedItemListEntry)link;
            if (CheckMask(row.Mask, args.mask) && row.ConnectedItem.Entry is { } item)
                yield return item;
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => throw new NotImplementedException("Walk over the items by their type.");

    [ResetsStatics]
    private static void ResetStatics() => args = default;
}
