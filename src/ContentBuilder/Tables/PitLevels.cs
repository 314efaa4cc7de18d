using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Tables;

/// <summary>The levels of the pit, numbered from 1 in row order.</summary>
internal sealed class PitLevels(SourceTables tables)
{
    public const string Table = "quarn_player_level_settings";

    /// <summary>The widest foot that fits, in radii of the pit.</summary>
    public const float FittingFoot = 1.8f;

    private readonly IReadOnlyList<SourceRow> rows = tables.Rows(Table);

    public int Count => rows.Count;

    public float LargestScale => rows.Select(row => row.Float("scale")).DefaultIfEmpty(1).Max();

    public SourceRow this[int level] => rows[level - 1];

    public bool Has(int level) => level >= 1 && level <= Count;

    /// <summary>The pit's radius at a level. A row's scale is the radius after its level, so this reads the row before.</summary>
    public float RadiusAt(int level) => level == 1 ? 1 : this[level - 1].Float("scale");

    /// <summary>The first level at which a thing fits in; 0 if it never does.</summary>
    public int LevelFor(float foot) => Enumerable.Range(1, Count).FirstOrDefault(level => foot <= FittingFoot * RadiusAt(level) + RowNeeds.Tolerance);

    public long PointsToReach(int level) => rows.Take(level - 1).Sum(row => (long)row.Int("points_for_upgrade"));
}
