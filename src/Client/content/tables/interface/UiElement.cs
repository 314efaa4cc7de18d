/// <summary>Tech titles of the framework's "ui_element" rows.</summary>
public static class UiElement
{
    public const string CommonButton = "COMMON_BUTTON";
    public const string DarkBackground = "DARK_BACKGROUND";
    public const string None = "None";
    public const string SettingsButton = "SETTINGS_BUTTON";
    public const int TotalCount = 58;
}
