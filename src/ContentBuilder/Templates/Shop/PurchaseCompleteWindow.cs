/*
 * Builds a sheet of fixed size with a title, a text and one button, and hands these three to the
 * window's component.
 */
using Shop;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the confirmation after a purchase: a small sheet over the dimmed shop.</summary>
internal static class PurchaseCompleteWindow
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("PurchaseComplete", (Color)kit.Colours.Deep with { A = 0.6f });
        var paper = root.Sheet("Sheet", kit.Art.Window, Spot.Sized(720, 500)).Paper(kit.Art.Window);
        return root.Add<UIPurchaseCompleteHierarchy>(window =>
        {
            // From the top, the title takes 44 to 154 and the text 164 to 228. The button is
            // measured from the bottom, where it takes 72 to 212.
            window.title = kit.Heavy(paper, "Title", Spot.Across(Alignment.Upper, 44, 110, Kit.WindowPadding), kit.Type.Heading);
            window.text = kit.Text(paper, "Text", Spot.Across(Alignment.Upper, 164, 64, Kit.WindowPadding), kit.Type.Button);
            window.button = kit.LabeledButton(paper, "Thanks", kit.Art.MainButton, Spot.At(Alignment.Lower, 0, 72, 520, 140), kit.Type.Number);
        });
    }
}
