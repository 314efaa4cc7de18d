using System.Numerics;
using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the labels that only developer builds show. They keep to the margin at the lower edge, where nothing else stands.</summary>
internal static class DeveloperLabels
{
    private const float Padding = 12;

    /// <summary>The version label. Its parts bring their own colours, dark red to yellow: dark ones need a light plate, light ones an outline.</summary>
    public static Component MakeVersion(Kit kit)
    {
        var label = Make(kit, TemplateNames.UIClientVersion, Alignment.LowerLeft, kit.Colours.Disabled.Edge).Pivoted(0, 0);
        label.Add<Outline>(outline => (outline.Color, outline.Width) = (kit.Colours.Ink, kit.Theme.Shapes.Outline / 2));
        return label;
    }

    public static Component MakeFrameCounter(Kit kit)
    {
        var label = Make(kit, TemplateNames.FrameCounter, Alignment.LowerRight, kit.Colours.Deep);
        label.Text = "– fps";
        return label.Add<FrameCounter>(counter => counter.label = label);
    }

    private static Label Make(Kit kit, string name, Alignment corner, Color plateColour)
    {
        var label = kit.Text(null, name, Spot.At(corner, Padding, 0, 110, kit.Theme.Shapes.Margin - 4), kit.Type.Smallest);
        label.Color = kit.Colours.Paper;

        // The label has to be the root, so only a canvas of its own gets the plate behind it.
        var plate = label.Picture("Plate", kit.Art.Bar, Spot.Whole with { Size = new Vector2(2 * Padding, 0) }, plateColour);
        plate.Add<Canvas>(canvas => canvas.SortingOrder = SystemCanvas.InFrontOfAll - 1);
        return label;
    }
}
