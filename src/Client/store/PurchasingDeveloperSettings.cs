/*
 * Global switches that let developers stall product loading or start online services in the
 * editor.
 */
namespace Purchasing;

[DeveloperSettings(1000)]
public static class PurchasingDeveloperSettings
{
    public static bool testInappsNotLoading;
    public static bool enablePurchasingInEditor;
}
