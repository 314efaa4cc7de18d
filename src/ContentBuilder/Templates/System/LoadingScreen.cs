using SystemUI;

namespace Quarn.ContentBuilder.Templates;

/// <summary>
/// Builds the loading screen: the pit on its island, and a progress bar in the pit's colours.
/// The consent dialog takes the bar's place and leaves the rest in view.
/// </summary>
internal static class LoadingScreen
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("LoadingScreen", kit.Colours.Deep);
        root.Picture("Island", kit.Art.Island, Spot.At(Alignment.Center, 0, 160, 1060, 1060));
        var name = kit.Heavy(root, "Name", Spot.At(Alignment.Center, 0, 730, 900, 240), 1.7f * kit.Type.Reward);
        (name.Text, name.Color) = (Application.ProductName, kit.Colours.Note);

        // The text may also be the reason why nothing loads.
        var sheet = kit.GrowingSheet(root, spacing: 16);
        var text = kit.Paragraph(sheet, "Text", Spot.Line(0), kit.Type.Button, Alignment.Center);
        var looks = kit.Art.LoadingPlates;
        var plates = kit.Plates(sheet, Spot.Line(64), plate => looks[plate / 2]);
        return root.Add<UILoadingScreenHierarchy>(screen =>
            (screen.CanvasGroup, screen.ProgressSlider, screen.LoadingLabel) = (root.Add<CanvasGroup>(), plates.Progress(plates.gauge), text));
    }
}
