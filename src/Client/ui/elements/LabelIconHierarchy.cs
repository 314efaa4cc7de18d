/*
 * Holds the parts of a label-and-icon template, of which Frame and SecondLabel may be null.
 */
namespace UIModule;

public sealed class LabelIconHierarchy : UIBaseHierarchy
{
    [Stored] public string prefix = "+";
    [Stored] public Label Label = null!;
    [Stored] public Image Icon = null!;
    [Stored] public Image? Frame = null;
    [Stored] public Label? SecondLabel = null;
}
