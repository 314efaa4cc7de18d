using ObrelEngine.Infrastructure;
using SharedModel;

namespace Bonuses;

public delegate ReliableFloat GetChance(int elementId);

public delegate bool EvaluateViability(BonusRollArgs args, int elementId);

/// <summary>The options of one roll, and its state. Rolled again, it goes on with the same numbers and the same list.</summary>
public sealed class BonusRollArgs
{
    /// <summary>While a bonus inside a bonus is rolled, the inner one.</summary>
    public CachedContentLink<BonusEntry> bonusId;
    public int? rootBonusId;

    /// <summary>The roll service's own, unless it is set.</summary>
    public Context context = null!;

    /// <summary>The items go into the player's state; only inside a command.</summary>
    public bool addItemsToSharedModel;
    public ISharedModelManager modelManager = null!;
    public List<ItemModel>? resultItems;

    /// <summary>The game's time, unless it is set: rolls within one second are equal.</summary>
    public int? randomSeed;
    public XorRandom? random;

    /// <summary>Lists all that may come, and draws nothing.</summary>
    public bool extractAll;
    public bool displayAsGuaranteed;
    public ExtreactSubBonusesMode extreactSubBonusesMode;

    /// <summary>The element that names an inner bonus is listed, too, in front of that one's items.</summary>
    public bool saveBonuses;

    /// <summary>Like items merge where their type wants it.</summary>
    public bool received;

    /// <summary>Like items merge whatever their type wants.</summary>
    public bool forceCombineResults;

    /// <summary>Different monies count as like items.</summary>
    public bool forceCombineMoneyGroups;

    /// <summary>Rolled in place of the bonus's own elements.</summary>
    public List<BonusElementsEntry>? overridenItems;

    /// <summary>Tech titles of element types.</summary>
    public HashSet<string>? excludeTypes;
    public Predicate<BonusElementsEntry>? excludeItems;
    public EvaluateViability? visabilityGetter;
    public bool rollOnlyEvenIndexItems;
    public int playerLevel;

    /// <summary>Leaves only money, and gives none of the other monies.</summary>
    public int? rollOnlyMoneyType;

    /// <summary>How often the elements are drawn.</summary>
    public int multiplier = 1;
    public float moneyMultiplier = 1;
    public LevelRarity? levelRarity;
    public BonusBagArgs? bag;

    /// <summary>Items of a type without a controller are dropped, where they would fail the roll.</summary>
    public bool silent;

    /// <summary>How often <see cref="BonusSharedHelper.AddBonus"/> gives.</summary>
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
