namespace Shop;

/// <summary>Writes the item's label rows, and hides the labels that have none.</summary>
public sealed class ShopConstructorLabelsComponent : ShopConstructorComponent<ShopConstructorLabel>
{
    protected override void OnStart(ShopConstructorLabel[] elements)
    {
        foreach (var element in elements)
        {
            var row = master_.Entry.Label.LastOrDefault(row => row.ShopItemLabelType.Id == (int)element.type && row.Index == element.index);
            element.SceneObject.SetActive(row is not null);
            if (row is not null)
                element.label.Text = row.Text;
        }
    }
}
