/// <summary>Ids of the framework's "mob_types" rows. The game has its own in <see cref="QuarnGameContentMobTypes"/>.</summary>
public static class MobTypes
{
    public const int None = 0;
    public const int TotalCount = 16;
}
