/// <summary>Ids of "sprite_atlases" rows.</summary>
public static class SpriteAtlases
{
    public const int None = 0;
    public const int ProjectIcons = 1;
    public const int TotalCount = 2;
}
