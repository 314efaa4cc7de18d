using Bonuses;

namespace Shop;

public partial class ShopItemsEntry
{
    private Dictionary<int, BonusEntry?>? bonusesByIndex_;

    /// <summary>What a purchase through the price or product of an index gives.</summary>
    public Dictionary<int, BonusEntry?> BonusesByIndex => bonusesByIndex_ ??= GetBonuses();

    /// <summary>A new map; of two bonuses with one index the later holds.</summary>
    public Dictionary<int, BonusEntry?> GetBonuses()
    {
        var bonuses = new Dictionary<int, BonusEntry?>(Bonuses.Count);
        foreach (ShopItemBonusesEntry row in Bonuses)
            bonuses[row.Index] = row.Bonus.Entry;
        return bonuses;
    }

    /// <summary>Desktop builds offer everything.</summary>
    public bool CheckPlatform()
    {
        ShopContentPlatform platform = CompileConstants.ANDROID ? ShopContentPlatform.Android
            : CompileConstants.IOS ? ShopContentPlatform.iOS
            : ShopContentPlatform.None;
        return ((ShopContentPlatform)Platforms).HasFlag(platform);
    }
}
