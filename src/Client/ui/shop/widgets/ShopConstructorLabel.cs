namespace Shop;

/// <summary>Ids of the rows of "shop_item_label_types".</summary>
public enum ShopItemLabelTypesEnum
{
    None = 0,
    Title = 1,
}

/// <summary>Shows the item's label row of this type and index.</summary>
public sealed class ShopConstructorLabel : Component
{
    [Stored] public ShopItemLabelTypesEnum type = ShopItemLabelTypesEnum.None;
    [Stored] public Label label = null!;
    [Stored] public int index = 0;

    protected override void OnValidate() => label = label.OrNone() ?? SceneObject.GetComponentInChildren<Label>(includeInactive: true)!;
}
