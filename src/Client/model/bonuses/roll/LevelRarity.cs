/*
 * Carries an item's level and rarity, either fixed or as a level range to draw from. The
 * constructors decide which: GetLevel draws only while level is 1 or less and the range is not
 * zero.
 */
namespace Bonuses;

/// <summary>The level and the rarity of an item.</summary>
public struct LevelRarity : IEquatable<LevelRarity>
{
    public int level;
    public int rarity;
    public int? overridenRarity;
    public IntRange? levelRange;

    public LevelRarity(int level)
    {
        this.level = level;
        levelRange = new IntRange(level);
    }

    public LevelRarity(IntRange? levelRange)
    {
        // A range of 3-5 sets level 5, which GetLevel then returns without drawing; no range gives
        // level 1.
        level = levelRange?.max ?? 1;
        this.levelRange = levelRange;
    }

    public LevelRarity(int level, int rarity, IntRange levelRange)
    {
        this.level = Math.Max(1, level);
        this.rarity = Math.Max(0, rarity);
        this.levelRange = levelRange;
    }

    public LevelRarity(IntRange? levelRange, int rarity)
    {
        // Level 1 leaves the choice to GetLevel, which draws from the range.
        level = 1;
        this.rarity = rarity;
        this.levelRange = levelRange;
    }

    /// <summary>The id of a "rarity" row: 1 is the lowest.</summary>
    public readonly int ResultRarity => overridenRarity ?? Math.Max(1, rarity);

    public readonly int CalcRarity => rarity;

    public readonly int GetLevel(XorRandom random) => level > 1 ? level : levelRange is { IsZero: false } range ? random.Range(range) : 1;

    public readonly RarityEntry? GetRarity(bool result) => ContentMap.Find<RarityEntry>(result ? ResultRarity : rarity);

    /// <summary>
    /// Ignores overridenRarity and levelRange, so equal values can still differ in ResultRarity.
    /// GetHashCode uses the same two fields and must stay in step.
    /// </summary>
    public readonly bool Equals(LevelRarity other) => level == other.level && rarity == other.rarity;

    public override readonly bool Equals(object? obj) => obj is LevelRarity other && Equals(other);

    public override readonly int GetHashCode() => rarity ^ (level * 397);

    public override readonly string ToString() => $"level:{level} rarity:{rarity}";
}
