namespace Bonuses;

/// <summary>What a roll does with a bonus inside a bonus.</summary>
public enum ExtreactSubBonusesMode
{
    /// <summary>As <see cref="Roll"/>, but as <see cref="MarkedAsItemExtractOthers"/> when all possible items are shown.</summary>
    Undefined = 0,
    Roll = 1,
    MarkedAsItemExtractOthers = 2,
    AllAsItem = 3,
    Skip = 4,
}

/// <summary>What becomes of one element.</summary>
public enum ExtreactSubBonusesResult
{
    /// <summary>The items of the bonus that it names take its place.</summary>
    Extract = 0,
    ReturnAsItem = 1,

    /// <summary>One item stands for all items of the bonus that it names.</summary>
    ReturnCombinedItem = 2,
    Skip = 3,
}
