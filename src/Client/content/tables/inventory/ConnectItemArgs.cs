namespace Inventory;

/// <summary>Chooses the items that come with an item.</summary>
public struct ConnectItemArgs
{
    /// <summary>Decides the mask, if given.</summary>
    public bool? pvp;

    public int mask;

    /// <summary>The item itself comes first.</summary>
    public bool addSelf;
}
