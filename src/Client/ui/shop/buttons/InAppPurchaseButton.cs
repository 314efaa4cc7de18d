namespace Shop;

/// <summary>The real-money button of the item's in-app row of this index.</summary>
public sealed class InAppPurchaseButton : Component
{
    [Stored] public Button button = null!;
    [Stored] public Label priceLabel = null!;
    [Stored] public Label? oldPriceLabel = null;
    [Stored] public int index = 0;

    protected override void OnValidate()
    {
        button = button.OrNone() ?? SceneObject.GetComponent<Button>()!;
        priceLabel = priceLabel.OrNone() ?? SceneObject.GetComponentInChildren<Label>(includeInactive: true)!;
    }
}
