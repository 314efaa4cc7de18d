namespace GraphicsModelUtils;

/// <summary>A row that can be shown as a model.</summary>
public interface IItemModelHolderEntry
{
    ContentLink<ItemModelEntry> ModelId { get; }
}
