/*
 * Merges the items a roll has produced, and lists those from which a bonus draws only some.
 * CombineAll works in place on a finished list, while ListAlternatives appends to the arguments'
 * result list, which must exist. Both rely on TryCombine, which asks MayCombine for the cheap
 * comparisons, then Agrees for the item type's and components' consent, and adds the second item
 * into the first. The caller drops the absorbed item.
 */
namespace Bonuses;

/// <summary>Merges matching items of a roll, so that a screen shows them as one.</summary>
internal static class ItemCombiner
{
    public static void CombineAll(BonusRollArgs args, List<ItemModel> items)
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            // Merging removes items on both sides of i, so the list can end before it: with three
            // matching items, i = 2 leaves one, and i = 1 is skipped.
            if (i >= items.Count)
                continue;
            var group = items[i];
            for (var j = items.Count - 1; j >= 0; j--)
                if (TryCombine(args, group, items[j], skipLocked: false))
                    items.RemoveAt(j);
        }
    }

    /// <summary>Lists the items of which a bonus draws only some. If they all merge, the one item's count range gives the minimum and maximum.</summary>
    public static void ListAlternatives(BonusRollArgs args, List<ItemModel> alternatives, bool guaranteed)
    {
        if (alternatives.Count == 0)
            return;
        var bonus = args.ExistingBonus;
        // Copied before merging, because TryCombine adds to the first item's range.
        var ranges = alternatives.ConvertAll(item => item.countRange);
        var group = alternatives[0];
        List<ItemModel> listed = [group];
        foreach (var item in alternatives.Skip(1))
            if (!TryCombine(args, group, item, skipLocked: true))
                listed.Add(item);
        args.resultItems!.AddRange(listed);

        if (listed.Count == 1)
        {
            // With drop sizes 1 to 2 and ranges 1-2, 3-5 and 10-10, a guaranteed result is 1 to
            // 15: the smallest minimum, and the two largest maximums 10 + 5.
            var fewest = Math.Min(bonus.DropSizeMin, ranges.Count);
            group.countRange = new IntRange(
                guaranteed ? ranges.Select(range => range.min).Order().Take(fewest).Sum() : 0,
                ranges.Select(range => range.max).OrderDescending().Take(Math.Max(fewest, bonus.DropSizeMax)).Sum());
        }
        else if (!guaranteed && !args.displayAsGuaranteed && listed.Count > bonus.DropSizeMin)
        {
            // More items are listed than are sure to be drawn, so each one may be missing.
            foreach (var item in listed)
                item.countRange.min = 0;
        }
    }

    private static bool TryCombine(BonusRollArgs args, ItemModel group, ItemModel item, bool skipLocked)
    {
        var mode = BonusCombineMode.SameEntry;
        if (!MayCombine(args, group, item, skipLocked) || !Agrees(args, group, item, ref mode))
            return false;

        group.SetRolledItems([group, item]);
        if (mode > group.combineMode)
            group.combineMode = mode;
        if (group.count == 0)
            group.count = group.GetCount();
        group.countRange += item.countRange;
        // Differing flags become one: ranges 0-2 and 1-1 add up to 1-3, so both count as
        // guaranteed.
        if (group.guaranteed != item.guaranteed)
            group.guaranteed = item.guaranteed = item.countRange.min + group.countRange.min > 0;
        return true;
    }

    /// <summary>
    /// Levels are not compared, only the resulting rarities. Items of a bag roll stay apart even
    /// when merging is forced.
    /// </summary>
    private static bool MayCombine(BonusRollArgs args, ItemModel group, ItemModel item, bool skipLocked) =>
        group != item
        && args.bag is null
        && group.typeId == item.typeId
        && group.levelRarity.ResultRarity == item.levelRarity.ResultRarity
        && group.locked == item.locked
        && !(skipLocked && group.locked)
        && (args.forceCombineResults || (args.received && group.TryCombineOnReceive));

    private static bool Agrees(BonusRollArgs args, ItemModel group, ItemModel item, ref BonusCombineMode mode)
    {
        if (!group.Utils.Get(group).TryGroup(group, item, ref mode, args))
            return false;
        if (!group.TryGetComponentsByInterface<IGroupableItemComponent>(out var components))
            return true;
        foreach (var component in components)
            if (!component.TryGroup(item, ref mode))
                return false;
        return true;
    }
}
