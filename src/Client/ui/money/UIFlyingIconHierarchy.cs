/*
 * Gives code that animates a flying icon access to its image.
 */
namespace UIModule;

public sealed class UIFlyingIconHierarchy : UIBaseHierarchy
{
    [Stored] public Image icon = null!;
}
