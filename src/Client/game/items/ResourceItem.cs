namespace ObjectsInteractionsModule;

/// <summary>A thing that the pit swallows for points and money.</summary>
public sealed class ResourceItem : PortableItem
{
    [Stored] public MeshRenderer Renderer = null!;

    /// <summary>The resource's row, for things that stand in the level from the beginning.</summary>
    [Stored] public int EntryId = 0;
}
