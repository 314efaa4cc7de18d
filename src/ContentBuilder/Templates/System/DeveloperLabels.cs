using System.Numerics;
using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>What only builds for developers show. It keeps to the margin at the lower edge, where nothing else stands.</summary>
internal static class DeveloperLabels
{
    private const float Padding = 12;

    public static Component MakeVersion(Kit kit) => Make(kit, TemplateNames.UIClientVersion, Alignment.LowerLeft).Pivoted(0, 0);

    public static Component MakeFrameCounter(Kit kit)
    {
        var label = Make(kit, TemplateNames.FrameCounter, Alignment.LowerRight);
        label.Text = "– fps";
        return label.Add<FrameCounter>(counter => counter.label = label);
    }

    private static Label Make(Kit kit, string name, Alignment corner)
    {
        var label = kit.Text(null, name, Spot.At(corner, Padding, 0, 110, kit.Theme.Shapes.Margin - 4), kit.Type.Smallest);
        label.Color = kit.Colours.Paper;

        // The label has to be the root, so only a canvas of its own gets the plate behind it.
        var plate = label.Picture("Plate", kit.Art.Bar, Spot.Whole with { Size = new Vector2(2 * Padding, 0) }, kit.Colours.Deep);
        plate.Add<Canvas>(canvas => canvas.SortingOrder = SystemCanvas.InFrontOfAll - 1);
        return label;
    }
}
