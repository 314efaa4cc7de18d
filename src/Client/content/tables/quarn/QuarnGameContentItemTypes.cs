/// <summary>Ids of the game's "item_types" rows.</summary>
public static class QuarnGameContentItemTypes
{
    public const int Weapon = 1;
}
