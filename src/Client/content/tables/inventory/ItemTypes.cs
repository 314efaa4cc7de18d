/// <summary>Ids of the framework's "item_types" rows. The game has its own in <see cref="QuarnGameContentItemTypes"/>.</summary>
public static class ItemTypes
{
    public const int None = 0;
    public const int TotalCount = 7;
}
