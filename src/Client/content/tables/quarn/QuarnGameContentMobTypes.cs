/// <summary>Ids of the game's "mob_types" rows.</summary>
public static class QuarnGameContentMobTypes
{
    public const int Melee = 1;
    public const int Range = 2;
}
