/*
 * Holds the labels and the button that UIPurchaseCompleteWindow fills and handles.
 */
using UIModule;

namespace Shop;

public sealed class UIPurchaseCompleteHierarchy : UIBaseHierarchy
{
    [Stored] public Label title = null!;
    [Stored] public Label text = null!;
    [Stored] public UILabeledButton button = null!;
}
