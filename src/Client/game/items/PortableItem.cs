/*
 * Stores an item's kind and an optional anchor on its model, where ProductionItemController reads
 * them.
 */
namespace ObjectsInteractionsModule;

public enum ProductionItemsEnum
{
    None = 0,
    GreenSphere = 1,
    RedSphere = 2,
}

/// <summary>Something that can be picked up.</summary>
public class PortableItem : Component
{
    [Stored] public ProductionItemsEnum Type = ProductionItemsEnum.None;
    [Stored] public Transform? NextItemAnchor = null;
}
