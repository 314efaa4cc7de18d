namespace Inventory;

/// <summary>Something that the view of a mob can carry.</summary>
public interface IMobItem;
