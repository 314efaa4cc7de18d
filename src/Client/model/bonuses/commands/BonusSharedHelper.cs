using SharedModel;

namespace Bonuses;

/// <summary>Gives bonuses from inside commands.</summary>
public static class BonusSharedHelper
{
    /// <summary>Gives the bonus as many times as the arguments' amount says, and returns all items in order.</summary>
    public static List<ItemModel> AddBonus(BonusRollArgs args)
    {
        var roll = args.context.GetSharedObject<BonusRoll>();
        var nestedType = roll.GetTypeId(BonusElementType.Bonus);
        var givesSingleItems = args.rewardOriginType != 0 && args.rewardOriginType != nestedType;

        List<ItemModel> items = [];
        for (var i = 0; i < Math.Max(1, args.amount); i++)
        {
            if (givesSingleItems)
                items.Add(AddSingleItem(args));
            else
                items.AddRange(roll.RollItems(FreshCopyOf(args)));
        }

        return items;
    }

    /// <summary>Creates the roll options with which a command gives items to its player.</summary>
    internal static BonusRollArgs ArgsToGive(ISharedCommandController controller, CachedContentLink<BonusEntry> bonus = default) => new()
    {
        bonusId = bonus,
        addItemsToSharedModel = true,
        context = controller.SharedHolder.context,
        modelManager = controller.SharedHolder.modelManager,
    };

    private static ItemModel AddSingleItem(BonusRollArgs args) => args.context.GetSharedObject<BonusPlayerModelUtils>()
        .AddSingleItem(args.bonusId.Id, args.randomSeed, args.rewardOriginType, level: 1, amount: 1, rarity: 1);

    private static BonusRollArgs FreshCopyOf(BonusRollArgs args) => new()
    {
        bonusId = args.bonusId,
        randomSeed = args.randomSeed,
        addItemsToSharedModel = args.addItemsToSharedModel,
        modelManager = args.modelManager,
    };
}
