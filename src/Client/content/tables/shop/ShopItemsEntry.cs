using Bonuses;

namespace Shop;

public partial class ShopItemsEntry
{
    private Dictionary<int, BonusEntry?>? bonusesByIndex_;

    /// <summary>The bonus that a purchase gives, by the index of its price or product.</summary>
    public Dictionary<int, BonusEntry?> BonusesByIndex => bonusesByIndex_ ??= GetBonuses();

    /// <summary>Builds a new map of the bonuses by index; of two with the same index the later wins.</summary>
    public Dictionary<int, BonusEntry?> GetBonuses()
    {
        var bonuses = new Dictionary<int, BonusEntry?>(Bonuses.Count);
        foreach (ShopItemBonusesEntry row in Bonuses)
            bonuses[row.Index] = row.Bonus.Entry;
        return bonuses;
    }

    /// <summary>True when the item is offered on this platform. Desktop builds offer everything.</summary>
    public bool CheckPlatform()
    {
        ShopContentPlatform platform = CompileConstants.ANDROID ? ShopContentPlatform.Android
            : CompileConstants.IOS ? ShopContentPlatform.iOS
            : ShopContentPlatform.None;
        return ((ShopContentPlatform)Platforms).HasFlag(platform);
    }
}
