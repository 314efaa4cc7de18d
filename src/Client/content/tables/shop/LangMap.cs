namespace Shop;

/// <summary>Text keys of the shop screens.</summary>
public static class LangMap
{
    public const string offerDiscountLabel = "Offer_DiscountLabel";
    public const string uiPurchaseCompleteButton = "UI_PurchaseComplete_Button";
    public const string uiPurchaseCompleteText = "UI_PurchaseComplete_Text";
    public const string uiPurchaseCompleteTitle = "UI_PurchaseComplete_Title";
    public const string uiShopBuy = "UI_Shop_Buy";
    public const string uiShopFree = "UI_Shop_Free";
    public const string uiShopGet = "UI_Shop_Get";
    public const string uiSubscriptionsEverydayReward = "UI_Subscriptions_EverydayReward";
    public const string uiSubscriptionsGetReward = "UI_Subscriptions_GetReward";
}
