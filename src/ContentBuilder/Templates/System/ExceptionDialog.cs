using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the developers' error dialog, with a scrolling stack trace.</summary>
internal static class ExceptionDialog
{
    public static Component Make(Kit kit)
    {
        const float padding = Kit.WindowPadding;
        var root = Nodes.Screen(TemplateNames.ExceptionDialog);
        var paper = kit.WindowSheet(root, 1300).Paper(kit.Art.Window);

        var view = paper.Node("View", Spot.Inside(padding, 100, padding, 230));
        view.Add<ClipArea>();
        var lines = view.Node("Lines", Spot.Across(Alignment.Upper, 0, 0)).Pivoted(0.5f, 1);
        lines.Add<VerticalLayout>(column => column.FitsContent = true);
        view.Add<ScrollView>(scroll => (scroll.Content, scroll.Horizontal, scroll.Vertical) = (lines, false, true));

        return root.Add<ExceptionDialogHierarchy>(dialog =>
        {
            dialog.exceptionTitle = kit.Heavy(paper, "Title", Spot.At(Alignment.UpperLeft, padding, 36, 690, 180), kit.Type.Button, Alignment.UpperLeft);
            (dialog.exceptionTitle.Wraps, dialog.exceptionTitle.Color) = (true, kit.Colours.MainButton.Edge);
            dialog.stackText = kit.Paragraph(lines, "Stack", Spot.Line(0), kit.Type.Smallest, Alignment.UpperLeft);
            dialog.versionLabel = kit.Caption(paper, "Version", Spot.Across(Alignment.Lower, 32, 48, padding), kit.Type.Smallest, Alignment.Left);
            dialog.closeButton = kit.IconButton(paper, "Dismiss", kit.Art.WindowButton, Spot.At(Alignment.UpperRight, padding, 36, 120, 114), kit.Art.Close);
        });
    }
}
