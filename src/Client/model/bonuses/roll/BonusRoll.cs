/*
 * Turns a bonus and its options into a list of items, walking nested bonuses recursively. Each
 * pass of Roll settles the elements without a weight in list order and sets the weighted ones
 * aside, to be drawn afterwards or, under extractAll, listed. Both paths end in CreateItem, where
 * the element type's controller decides how a nested bonus is treated. All levels share one
 * BonusRollArgs, so an inner bonus must run inside an InnerBonusScope. New items are collected as
 * credits before they are merged, and reach the player's state on Write.
 */
using System.Runtime.CompilerServices;

namespace Bonuses;

/// <summary>
/// Rolls a bonus into items. The same seed always gives the same items, so the sequence of random draws is part of the rules: one draw more or
/// less changes all that follow.
/// </summary>
public sealed class BonusRoll : ContextInstance
{
    private const int Certain = 100;

    /// <summary>
    /// Roll calls itself for nested bonuses while the outer list is still in use, so each level
    /// takes a list of its own and returns it empty.
    /// </summary>
    private readonly ThreadObjectPool<List<BonusElementsEntry>> cachePool_ = new();
    private readonly ThreadObjectPool<WeightRandomUtility> weightRandomPool_ = new();
    private Dictionary<string, BonusElementTypeEntry>? typesMap_;

    /// <summary>Rolls a bonus for display only; nothing is given to the player.</summary>
    public List<ItemModel> RollItems(BonusEntry bonusEntry) => RollItems(new BonusRollArgs { bonusId = bonusEntry });

    public List<ItemModel> RollItems(BonusRollArgs args)
    {
        // Writing starts only after the whole roll has been collected, so an exception while
        // rolling or collecting comes before the first AddToModel.
        var credits = new BonusCredits();
        var items = RollItems(args, credits);
        credits.Write();
        return items;
    }

    /// <summary>Rolls a bonus and collects the items in <paramref name="credits"/>. The caller decides when they are written to the player's state.</summary>
    public List<ItemModel> RollItems(BonusRollArgs args, BonusCredits credits)
    {
        args.context ??= context;
        // The caller may pass a list that already holds items. Only those from index {earlier} on
        // are credited, but merging covers the whole list.
        var items = args.resultItems ??= new List<ItemModel>(args.ExistingBonus.Elements.Count);
        var earlier = items.Count;
        Roll(args, bonusGuaranteed: true);

        if (args.addItemsToSharedModel)
            for (var i = earlier; i < items.Count; i++)
                credits.Add(args, items[i]);
        // Must follow the crediting: the credits hold the items as rolled, while merging may
        // change what is shown.
        ItemCombiner.CombineAll(args, items);
        return items;
    }

    /// <exception cref="KeyNotFoundException">No element type has this tech title.</exception>
    public int GetTypeId(string name) => (typesMap_ ??= BonusElementsUtils.GetTypesByTitle(context))[name].Id;

    /// <summary>Always returns false: this game has no elements whose chance grows with each miss.</summary>
    public bool TryRollIncreasingChanceItems(BonusRollArgs args) => false;

    public bool TryFilterOut(BonusRollArgs args, BonusElementsEntry element) => args.excludeItems?.Invoke(element) ?? false;

    /// <summary>
    /// An element without a tech title passes excludeTypes, but is dropped when only money is
    /// rolled.
    /// </summary>
    private static bool IsValid(BonusRollArgs args, BonusElementsEntry element)
    {
        var type = element.Type.Entry?.TechTitle;
        if (type is not null && args.excludeTypes?.Contains(type) == true)
            return false;
        if (args.rollOnlyMoneyType is not null && type != BonusElementType.Money)
            return false;
        return args.visabilityGetter?.Invoke(args, element.Id) ?? true;
    }

    private void Roll(BonusRollArgs args, bool bonusGuaranteed)
    {
        // A bonus that holds itself fails its command, not the process.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        // Root id and random source are set only once. A nested roll finds them filled and
        // continues the outer sequence instead of starting from the seed again.
        args.rootBonusId ??= args.bonusId.Id;
        args.random ??= new XorRandom(args.GetSeed());
        if (BonusDeveloperSettings.log && args.rootBonusId == args.bonusId.Id)
            Log.Info("Roll bonus {0} {1} {2} {3}", args.rootBonusId, args.randomSeed, args.random, args.GetTimestamp());

        var weighted = cachePool_.Get();
        for (var i = 0; i < args.multiplier; i++)
        {
            RollByChance(args, bonusGuaranteed, weighted);
            if (weighted.Count == 0)
                continue;
            if (args.extractAll)
                ListByWeight(args, bonusGuaranteed, weighted);
            else
                RollByWeight(args, weighted);
            weighted.Clear();
        }

        cachePool_.Release(weighted);
    }

    /// <param name="weighted">Receives the elements that are drawn by weight.</param>
    private void RollByChance(BonusRollArgs args, bool bonusGuaranteed, List<BonusElementsEntry> weighted)
    {
        var elements = ElementsOf(args);
        for (var i = 0; i < elements.Count; i++)
        {
            var element = elements[i];
            if (!element.CheckLevel(args.playerLevel) || TryFilterOut(args, element) || !IsValid(args, element))
                continue;
            // The index is the position in the full list, counting filtered elements too, so
            // positions 0, 2 and 4 stay whatever else was skipped.
            if (args.rollOnlyEvenIndexItems && i % 2 == 1)
                continue;
            if (element.WeightValue != ReliableFloat.zero)
                weighted.Add(element);
            else
                RollByChance(args, bonusGuaranteed, element);
        }
    }

    private void RollByChance(BonusRollArgs args, bool bonusGuaranteed, BonusElementsEntry element)
    {
        // Below 0 the element is passed over without a draw, while 0 still uses one that cannot
        // win. At 30, the numbers 0 to 29 win. A certain element is added without a draw, and
        // extractAll lists the rest without drawing.
        var percent = element.ProbabilitySafe;
        if (percent < 0)
            return;
        if (bonusGuaranteed && percent >= Certain)
            AddItem(args, element, itemGuaranteed: true);
        else if (args.extractAll)
            AddItem(args, element, itemGuaranteed: false);
        else if (args.random!.Range(0, Certain) < percent)
            AddItem(args, element, itemGuaranteed: true);
    }

    private void RollByWeight(BonusRollArgs args, List<BonusElementsEntry> weighted)
    {
        var bonus = args.ExistingBonus;
        // The 1 is added so that DropSizeMax itself can come up: sizes 1 and 3 give one, two or
        // three draws.
        var draws = args.random!.Range(bonus.DropSizeMin, bonus.DropSizeMax + 1);
        var picker = weightRandomPool_.Get();
        for (; draws > 0; draws--)
        {
            // Draws its number even when nothing is left.
            var index = picker.GetRandomIndex(weighted, args.random.Scale());
            if (index < 0)
                continue;
            AddItem(args, weighted[index], itemGuaranteed: true);
            // An element can win only once per pass: three draws from two elements give at most
            // two wins. The next pass collects the elements anew.
            weighted.RemoveAt(index);
        }

        weightRandomPool_.Release(picker);
    }

    private void ListByWeight(BonusRollArgs args, bool bonusGuaranteed, List<BonusElementsEntry> weighted)
    {
        // The elements are certain only if even the smallest drop takes them all: two elements
        // with a DropSizeMin of 2 are, three are not.
        var guaranteed = bonusGuaranteed && weighted.Count <= args.ExistingBonus.DropSizeMin;
        List<ItemModel> alternatives = [];
        foreach (var element in weighted)
            if (CreateItem(args, element, guaranteed) is { } item)
                alternatives.Add(item);
        ItemCombiner.ListAlternatives(args, alternatives, guaranteed);
    }

    private void AddItem(BonusRollArgs args, BonusElementsEntry element, bool itemGuaranteed)
    {
        if (CreateItem(args, element, itemGuaranteed) is { } item)
            args.resultItems!.Add(item);
    }

    /// <summary>Creates the element's item. Returns null when the element gives nothing, or when its nested bonus added its items to the result.</summary>
    private ItemModel? CreateItem(BonusRollArgs args, BonusElementsEntry element, bool itemGuaranteed)
    {
        // The controller can drop the element, unpack its nested bonus straight into the result,
        // or have that bonus merged into one item. In other cases the created item itself goes on.
        var item = ItemModel.Create(args, element);
        if (args.displayAsGuaranteed)
            item.displayAsGuaranteed = true;
        switch (item.Utils.GetExtractMode(args, item, out var subBonus))
        {
            case ExtreactSubBonusesResult.Skip:
                return null;
            case ExtreactSubBonusesResult.Extract:
                ExtractSubBonus(args, item, subBonus!, itemGuaranteed);
                return null;
            case ExtreactSubBonusesResult.ReturnCombinedItem:
                item = CombineSubBonus(args, element, subBonus!, itemGuaranteed);
                break;
        }

        if (item is null || !IsValid(args, element))
            return null;
        // A level set for the roll wins; otherwise the item's own is raised to at least 1. For
        // rarity, the element's own comes first, then an imposed one of 2 or more, and failing
        // both the item keeps what its controller set.
        item.levelRarity.level = args.levelRarity?.level ?? Math.Max(1, item.levelRarity.level);
        if (element.Rarity.Id != 0)
            item.levelRarity.rarity = element.Rarity.Id;
        else if (args.levelRarity is { ResultRarity: >= 2 and var imposed })
            item.levelRarity.rarity = imposed;
        // Both flags must be set before the default count, which reads them: an amount of 50
        // becomes 50 to 50 when guaranteed or received, and otherwise 0 to 50.
        item.guaranteed = itemGuaranteed;
        item.received = args.received;
        item.TryGetDefaultCount(force: false);
        return item;
    }

    private void ExtractSubBonus(BonusRollArgs args, ItemModel item, BonusEntry subBonus, bool guaranteed)
    {
        var element = item.bonusItemEntry;
        if (element.BagBool && !args.extractAll)
            BonusBagUtils.Start(args);

        // Opened before levelRarity is changed, so that the element's rarity applies to the inner
        // bonus only and the outer value returns on leaving.
        using var scope = new InnerBonusScope(args, subBonus);
        if (element.Rarity.Id != 0)
            args.levelRarity = new LevelRarity(null, element.Rarity.Id);
        // The element's amount is the number of times the nested bonus is rolled; 0 gives nothing.
        // With saveBonuses, the item of the bonus itself precedes the contents of each roll.
        for (var i = 0; i < element.Value; i++)
        {
            if (args.saveBonuses)
                args.resultItems!.Add(item);
            Roll(args, guaranteed);
        }
    }

    private ItemModel? CombineSubBonus(BonusRollArgs args, BonusElementsEntry element, BonusEntry subBonus, bool guaranteed)
    {
        using var scope = new InnerBonusScope(args, subBonus);
        // The inner rolls fill a list of their own, so that merging does not touch items already
        // won by the outer bonus.
        var items = args.resultItems = [];
        args.forceCombineResults = args.forceCombineMoneyGroups = true;
        for (var i = 0; i < element.Value; i++)
            Roll(args, guaranteed);
        ItemCombiner.CombineAll(args, items);
        if (items.Count == 0)
            return null;

        // Only the first item is returned to stand for the whole bonus. SetRolledItems stores the
        // unmerged parts of every item in it, and BonusCredits pays out those parts.
        var combined = items[0];
        combined.SetRolledItems(items);
        combined.locked = true;
        return combined;
    }

    private static List<BonusElementsEntry> ElementsOf(BonusRollArgs args) => args.overridenItems ?? args.ExistingBonus.Elements.Items ?? [];

    /// <summary>Makes an inner bonus the current one until it is disposed.</summary>
    private readonly ref struct InnerBonusScope
    {
        private readonly BonusRollArgs args_;
        private readonly BonusRollArgsMemento options_;
        private readonly CachedContentLink<BonusEntry> bonusId_;
        private readonly LevelRarity? levelRarity_;
        private readonly List<BonusElementsEntry>? overridenItems_;

        public InnerBonusScope(BonusRollArgs args, BonusEntry inner)
        {
            this.args_ = args;
            // Captures the options before anything below changes them.
            options_ = new BonusRollArgsMemento(args);
            bonusId_ = args.bonusId;
            levelRarity_ = args.levelRarity;
            overridenItems_ = args.overridenItems;
            args.bonusId = inner;

            // They stand for the outer bonus's elements. Rolled in the inner one, they would lead into it again and again.
            args.overridenItems = null;
        }

        /// <summary>
        /// Runs through the using statement even when the inner roll throws, and nested scopes
        /// close from the inside out, so each level gets back its own bonus, rarity and replaced
        /// elements.
        /// </summary>
        public void Dispose()
        {
            options_.Restore();
            args_.bonusId = bonusId_;
            args_.levelRarity = levelRarity_;
            args_.overridenItems = overridenItems_;
        }
    }
}
