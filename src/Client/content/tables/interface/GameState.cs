/// <summary>Ids of the framework's "game_state" rows.</summary>
public static class GameState
{
    public const int None = 0;
    public const int TotalCount = 6;
}
