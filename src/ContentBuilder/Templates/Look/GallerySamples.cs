/*
 * Draws sample pictures into a sprite sheet of their own and adds it to the resources, apart from
 * the sprites of InterfaceArt. The plate height and radius come from there, and the colours from
 * the theme, so the bars follow changes to either.
 */
using Quarn.ContentBuilder.Icons;

namespace Quarn.ContentBuilder.Templates;

/// <summary>What the engine's gallery shows beside the game's own shapes: icons in the size of a line, and bars in one piece.</summary>
internal static class GallerySamples
{
    private const int IconSize = 96;
    private const int BarWidth = 400;
    private const float PlateWidth = 33.7f;
    /// <summary>
    /// Nine steps and one plate fill the bar: 9 * 40.7 + 33.7 = 400, with a gap of 7 between
    /// plates.
    /// </summary>
    private const float PlateStep = (BarWidth - PlateWidth) / 9;

    public static void Add(Sources sources, Theme theme, AssetBundleWriter resources)
    {
        const int height = InterfaceArt.PlateHeight;
        const int radius = InterfaceArt.PlateRadius;
        var sheet = new SpriteSheet("Interface/Gallery.atlas");
        foreach (string icon in (string[])["moss", "ember", "coin", "base"])
            sheet.Add(icon, SvgPicture.Draw(sources, $"icons/{icon}.svg", IconSize));
        sheet.Add("chevron", SvgPicture.Draw(sources, "interface/chevron.svg", IconSize / 2));

        // Empty plates start this much lower, as those in Kit.Plates do, but end at the same lower
        // edge.
        float top = height * theme.Shapes.PlateTop;
        AddBar("Plates", (paint, x) => paint.BarPlate(x, PlateWidth, height, radius, theme.Colours.Base));
        AddBar("EmptyPlates", (paint, x) => paint.Plate(x, top, PlateWidth, height - top, radius, theme.Colours.Disabled.Top));
        sheet.AddTo(resources);

        void AddBar(string name, Action<Painter, float> drawPlate) => sheet.Add(name, Painter.Draw(theme, BarWidth, height, paint =>
        {
            for (int i = 0; i < 10; i++)
                drawPlate(paint, i * PlateStep);
        }));
    }
}
