/*
 * Holds static developer switches for HUD and window logging, initially false.
 */
namespace Uimodule;

[DeveloperSettings(1000)]
public static class UiDeveloperSettings
{
    public static bool logHudState;
    public static bool logWindow;
}
