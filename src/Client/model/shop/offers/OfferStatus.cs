namespace ShopSharedLogic;

/// <summary>The status values that the player's record of an offer stores.</summary>
public static class OfferStatus
{
    public const int None = 0;
    public const int Active = 1;
    public const int Inactive = 2;
}
