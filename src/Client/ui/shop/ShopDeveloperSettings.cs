/*
 * Holds two static switches for developers, both false by default.
 */
namespace Shop;

[DeveloperSettings(1000)]
public static class ShopDeveloperSettings
{
    public static bool disableOffersPresentation;
    public static bool unlockShop;
}
