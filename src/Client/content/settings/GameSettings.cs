/// <summary>Ids of the framework's own game settings.</summary>
public static class GameSettings
{
    public const string Lang = "lang";
    public const string None = "None";
    public const int TotalCount = 8;
}
