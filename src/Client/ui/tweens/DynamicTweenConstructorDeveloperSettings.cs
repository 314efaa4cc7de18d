/*
 * Holds one developer switch as a static, shared by all readers.
 */
namespace DynamicTweenAnimations;

[DeveloperSettings(1000)]
public static class DynamicTweenConstructorDeveloperSettings
{
    public static bool reloadTween;
}
