namespace Shop;

/// <summary>Raised when the player lacks a currency. Asks to open the shop at the item that sells it.</summary>
public sealed class OpenShopGlobalEvent : GlobalEvent
{
    public static ShopItemsEntry? item;

    [ResetsStatics]
    private static void ResetStatics() => item = null;
}

/// <summary>Raised when the shop was asked for an item that it cannot show.</summary>
public sealed class MissingShopItemGlobalEvent : GlobalEvent
{
    public static CachedContentLink<ShopItemsEntry> item;

    [ResetsStatics]
    private static void ResetStatics() => item = default;
}

/// <summary>Raised when a shop timer has run out. An idle timer raises it too, while its widget is still being built.</summary>
public sealed class UpdateShopItemGlobalEvent : GlobalEvent;

/// <summary>A real-money purchase begins. The store answers only the latest one, so nobody waits for an earlier one any longer.</summary>
public sealed class InAppPurchaseStartedGlobalEvent : GlobalEvent;
