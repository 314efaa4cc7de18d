/// <summary>Ids of the game's "slots" rows.</summary>
public static class QuarnGameContentSlots
{
    public const int Weapon = 2;
}
