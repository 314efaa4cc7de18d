using AdsGameLogic;
using UIModule;

namespace Shop;

/// <summary>The buttons and texts of the item's price row of this index. Every part is optional.</summary>
public sealed class UniversalPurchaseButtonHierarchy : UIBaseHierarchy
{
    [Stored] public UILabeledButton? commonButton = null;
    [Stored] public LabelIconHierarchy? price = null;

    /// <summary>The price as one text with its icon inline. Takes the place of <see cref="price"/>.</summary>
    [Stored] public Label? priceLabel = null;

    /// <summary>A buy button without a label of its own.</summary>
    [Stored] public Button? purchaseButton = null;

    /// <summary>Shown in place of a price that holds no money.</summary>
    [Stored] public Label? freeLabel = null;
    [Stored] public TicketsRewardedButtonHierarchy? adsButton = null;
    [Stored] public int index = 0;
}
