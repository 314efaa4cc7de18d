/// <summary>Ids of "game_settings_types" rows: the kinds of control.</summary>
public static class GameSettingsTypes
{
    public const int None = 0;
    public const int Slider = 1;
    public const int Toggle = 2;
    public const int Value = 3;
    public const int TotalCount = 4;
}
