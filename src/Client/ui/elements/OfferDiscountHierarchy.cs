namespace UIModule;

/// <summary>The discount elements that an offer shows beside its price.</summary>
public sealed class OfferDiscountHierarchy : UIBaseHierarchy
{
    [Stored] public Label DiscountLabel = null!;
    [Stored] public SceneObject DisountObject = null!;
    [Stored] public Label? OldPriceLabel = null;
    [Stored] public Label TimerLabel = null!;
}
