/// <summary>Tech titles of "bonus_element_type" rows.</summary>
public static class BonusElementType
{
    public const string None = "None";
    public const string Bonus = "bonus";
    public const string Money = "money";
    /// <summary>
    /// Exceeds the number of titles in this class, since modules declare further ones in classes of
    /// their own, such as those below.
    /// </summary>
    public const int TotalCount = 6;
}

/// <inheritdoc cref="BonusElementType"/>
public static class InventoryBonusElementType
{
    public const string Item = "item";
}

/// <inheritdoc cref="BonusElementType"/>
public static class AdsSharedLogicBonusElementType
{
    public const string NoAds = "no_ads";
}
