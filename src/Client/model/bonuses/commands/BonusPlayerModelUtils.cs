using ObrelEngine.Utils;
using SharedModel;

namespace Bonuses;

/// <summary>Gives rewards outside the shop.</summary>
public sealed class BonusPlayerModelUtils : SharedObject
{
    /// <inheritdoc cref="AddBonusCommand"/>
    [DebugMethod]
    public void AddBonus(int bonusId, int amount, int seed, int type) =>
        GetSharedObject<SharedCommandsManager>().Add(new AddBonusCommand { Amount = amount, BonusId = bonusId, Seed = seed, Type = type });

    /// <summary>Gives one item of an element type that needs no object. Inside a command only.</summary>
    /// <param name="id">The bonus in whose name it is given.</param>
    public ItemModel AddSingleItem(int id, int? randomSeed, int type, int level, int amount, int rarity)
    {
        level = level == 0 ? 1 : level;
        var args = new BonusRollArgs
        {
            addItemsToSharedModel = true,
            randomSeed = randomSeed,
            context = context,
            modelManager = GetSharedObject<ISharedModelManager>(),
            bonusId = id,
            levelRarity = new LevelRarity(level, rarity, default),
            heroLevel = level,
        };
        var item = ItemModel.Create(args, new BonusElementsEntry { Type = type, Value = amount, Rarity = rarity });
        item.Utils.Get(item).AddToModel(args, item);
        return item;
    }
}

public sealed class BonusExecutorAddon : ExecutorAddon
{
    public override void Execute(Context context) => context.shared.Add<BonusPlayerModelUtils>();
}
