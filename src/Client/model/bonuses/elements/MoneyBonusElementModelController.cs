/*
 * Decides the amount, rarity and merging of currency items, and pays them into the player's state.
 * OnCreate fixes the count during the roll, TryGroup says which items may merge, and AddToModel
 * pays the final count.
 */
using Bonuses;
using MoneyContent;
using MoneySharedLogic;
using ObrelEngine.Utils;
using SharedModel;

namespace BonusRouletteModule;

/// <summary>Handles currency rewards. The element's object is the currency's id.</summary>
[Id(BonusElementType.Money)]
public sealed class MoneyBonusElementModelController : BonusElementModelController<MoneyEntry>
{
    public override Type ModelType => typeof(MoneySharedModel);

    public override void OnCreate(BonusRollArgs? args, ItemModel item)
    {
        if (GetMainEntry(item) is not { } money)
            return;
        // The currency's own rarity applies only while the item is still at rarity 1, so a higher
        // one is kept.
        if (item.levelRarity.ResultRarity == 1 && money.Rarity.Id >= 2)
            item.levelRarity.rarity = money.Rarity.Id;
        if (args is null)
        {
            item.TryGetDefaultCount(force: false);
            return;
        }

        // An unwanted currency gets an explicit 0, which TryGetDefaultCount later leaves alone.
        // Otherwise the amount is rounded up: 5 times 1.5 is 7.5 and gives 8.
        item.combineMode = args.forceCombineMoneyGroups ? BonusCombineMode.SameType : BonusCombineMode.None;

        // In single precision, on which rewards are balanced: 10 times 1.1 is 11, and would be 12 in double.
        var isWanted = (args.rollOnlyMoneyType ?? money.Id) == money.Id;
        item.count = isWanted ? (int)MathF.Ceiling(args.moneyMultiplier * item.bonusItemEntry.Value) : 0;
    }

    public override bool TryGroup(ItemModel group, ItemModel item, ref BonusCombineMode mode, BonusRollArgs args)
    {
        // Different currencies merge only when the roll forces it, and are then marked SameType.
        var isSameMoney = MoneyOf(group) == MoneyOf(item);
        if (!isSameMoney && !args.forceCombineMoneyGroups)
            return false;
        mode = isSameMoney ? BonusCombineMode.SameEntry : BonusCombineMode.SameType;
        return true;
    }

    public override void AddToModel(BonusRollArgs args, ItemModel item) =>
        MoneySharedHelper.AddMoney(args.modelManager, MoneyOf(item), item.count, 0, 0, "Admon");

    private static ContentLink<MoneyEntry> MoneyOf(ItemModel item) => item.bonusItemEntry.GetLink<MoneyEntry>();
}
