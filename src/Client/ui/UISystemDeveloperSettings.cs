/*
 * Holds a static developer switch for the version label, initially false.
 */
namespace SystemUI;

[DeveloperSettings(1000)]
public static class UISystemDeveloperSettings
{
    public static bool hideVersionLabel;
}
