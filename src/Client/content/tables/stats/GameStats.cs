/// <summary>Ids of "game_stats" rows.</summary>
public static class GameStats
{
    public const int None = 0;
    public const int BurstSize = 33;
    public const int BurstFireRate = 34;
    public const int TotalCount = 33;
}
