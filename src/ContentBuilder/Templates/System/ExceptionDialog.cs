/*
 * Assembles the dialog on a root node: a window sheet holds a clipped view, and the view scrolls a
 * column with the title and the stack text. The version label and the close button sit on the
 * sheet itself, so they stay put while the column moves. The parts are handed to the
 * ExceptionDialogHierarchy that is returned.
 */
using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the developers' error dialog. Message and stack trace scroll together, since both may be long.</summary>
internal static class ExceptionDialog
{
    public static Component Make(Kit kit)
    {
        const float padding = Kit.WindowPadding;
        var root = Nodes.Screen(TemplateNames.ExceptionDialog);
        var paper = kit.WindowSheet(root, 1300).Paper(kit.Art.Window);

        // The 170 keeps the view clear of the top row, which reaches down to 36 + 114 = 150.
        var view = paper.Node("View", Spot.Inside(padding, 48, padding, 170));
        view.Add<ClipArea>();
        var lines = view.Node("Lines", Spot.Across(Alignment.Upper, 0, 0)).Pivoted(0.5f, 1);
        // The labels start as lines of height 0, so the column has to take its height from their
        // content, or there would be nothing to scroll.
        lines.Add<VerticalLayout>(column => (column.FitsContent, column.Spacing) = (true, 16));
        var scroll = view.Add<ScrollView>(scroll => (scroll.Content, scroll.Horizontal, scroll.Vertical) = (lines, false, true));

        return root.Add<ExceptionDialogHierarchy>(dialog =>
        {
            dialog.scroll = scroll;
            dialog.exceptionTitle = kit.Heavy(lines, "Title", Spot.Line(0), kit.Type.Button, Alignment.UpperLeft);
            (dialog.exceptionTitle.Wraps, dialog.exceptionTitle.Color) = (true, kit.Colours.MainButton.Edge);
            dialog.stackText = kit.Paragraph(lines, "Stack", Spot.Line(0), kit.Type.Smallest, Alignment.UpperLeft);
            dialog.versionLabel = kit.Caption(paper, "Version", Spot.At(Alignment.UpperLeft, padding, 36, 690, 114), kit.Type.Smallest, Alignment.Left);
            dialog.closeButton = kit.IconButton(paper, "Dismiss", kit.Art.WindowButton, Spot.At(Alignment.UpperRight, padding, 36, 120, 114), kit.Art.Close);
        });
    }
}
