/// <summary>Ids of the framework's "hud_state" rows.</summary>
public static class HudState
{
    public const int None = 0;
    public const int Empty = 14;
    public const int TotalCount = 29;
}
