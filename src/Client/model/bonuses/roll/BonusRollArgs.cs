using ObrelEngine.Infrastructure;
using SharedModel;

namespace Bonuses;

public delegate ReliableFloat GetChance(int elementId);

public delegate bool EvaluateViability(BonusRollArgs args, int elementId);

/// <summary>The options of one roll, and its state. Reused for another roll, it continues the same random sequence and result list.</summary>
public sealed class BonusRollArgs
{
    /// <summary>The bonus being rolled. While a nested bonus is rolled, it is the nested one.</summary>
    public CachedContentLink<BonusEntry> bonusId;
    public int? rootBonusId;

    /// <summary>Defaults to the context of the roll service.</summary>
    public Context context = null!;

    /// <summary>Adds the rolled items to the player's state. Inside a command only.</summary>
    public bool addItemsToSharedModel;
    public ISharedModelManager modelManager = null!;
    public List<ItemModel>? resultItems;

    /// <summary>The random seed. Defaults to the game's timestamp, so rolls within one second give the same items.</summary>
    public int? randomSeed;
    public XorRandom? random;

    /// <summary>Lists every possible item instead of drawing at random.</summary>
    public bool extractAll;
    public bool displayAsGuaranteed;
    public ExtreactSubBonusesMode extreactSubBonusesMode;

    /// <summary>Also lists the element that refers to a nested bonus, in front of that bonus's items.</summary>
    public bool saveBonuses;

    /// <summary>Marks the items as received. Matching items then merge if their type groups on receipt.</summary>
    public bool received;

    /// <summary>Merges matching items regardless of their type's setting.</summary>
    public bool forceCombineResults;

    /// <summary>Treats different currencies as matching items when merging.</summary>
    public bool forceCombineMoneyGroups;

    /// <summary>Rolled in place of the bonus's own elements.</summary>
    public List<BonusElementsEntry>? overridenItems;

    /// <summary>The tech titles of the element types to skip.</summary>
    public HashSet<string>? excludeTypes;
    public Predicate<BonusElementsEntry>? excludeItems;
    public EvaluateViability? visabilityGetter;
    public bool rollOnlyEvenIndexItems;
    public int playerLevel;

    /// <summary>A currency id. Only money elements are rolled, and all other currencies get an amount of 0.</summary>
    public int? rollOnlyMoneyType;

    /// <summary>How many times the elements are rolled.</summary>
    public int multiplier = 1;
    public float moneyMultiplier = 1;
    public LevelRarity? levelRarity;
    public BonusBagArgs? bag;

    /// <summary>Drops items whose type has no controller, instead of failing the roll.</summary>
    public bool silent;

    /// <summary>How many times <see cref="BonusSharedHelper.AddBonus"/> gives the bonus.</summary>
    public int amount;

    /// <summary>The element type of which <see cref="BonusSharedHelper.AddBonus"/> gives single items; 0 to roll.</summary>
    public int rewardOriginType;

    // From the caller to element controllers. Neither the roll nor this game's controllers read them.
    public GetChance? chanceGetter;
    public XorRandom? generateRandom;
    public Dictionary<string, ReliableFloat>? overrideVariables;
    public string? source;
    public int heroLevel;
    public int overridenId;
    public int preferredItemId;
    public bool forceHandleRoll;
    public bool includeEventPhaseTwo;
    public bool fromRpc;
    public bool fromShop;
    public bool fromOffer;
    public bool ignoreStat;
    public bool extractChests;
    public bool hideItemEntry;
    public bool isPlayerLevelUpReward;
    public bool saveBagProgress;

    public BonusEntry? bonus => bonusId.Entry;

    internal BonusEntry ExistingBonus => bonus ?? throw new KeyNotFoundException($"The table \"bonus\" has no row {bonusId.Id}.");

    public int GetTimestamp() => context?.GetSharedObject<ITimeManager>(false)?.CurrentTimestamp ?? 1;

    public int GetSeed() => randomSeed ?? GetTimestamp();
}
