namespace Bonuses;

/// <summary>What a roll does with a bonus inside a bonus.</summary>
public enum ExtreactSubBonusesMode
{
    /// <summary>Acts like <see cref="Roll"/>, but like <see cref="MarkedAsItemExtractOthers"/> when all possible items are listed.</summary>
    Undefined = 0,
    Roll = 1,
    MarkedAsItemExtractOthers = 2,
    AllAsItem = 3,
    Skip = 4,
}

/// <summary>How a roll treats one element.</summary>
public enum ExtreactSubBonusesResult
{
    /// <summary>The element is replaced by the items of its nested bonus.</summary>
    Extract = 0,
    ReturnAsItem = 1,

    /// <summary>One merged item represents all items of the element's nested bonus.</summary>
    ReturnCombinedItem = 2,
    Skip = 3,
}
