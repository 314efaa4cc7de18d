using System.Numerics;

namespace Quarn.ContentBuilder.Templates;

/// <summary>
/// Builds the floating texts: points rise beside the pit, its growth above it. They need not follow it, as the camera keeps it in one place.
/// </summary>
internal static class BattleTexts
{
    /// <summary>The pit's position as a fraction of the screen, from the lower left corner.</summary>
    private static readonly Vector2 PitOnScreen = new(0.5f, 0.45f);

    public static BattleTextSpawner Add(Component root, Kit kit)
    {
        var pit = root.Node("BattleTexts", new Spot(PitOnScreen, PitOnScreen, default, default));
        return pit.Add<BattleTextSpawner>(spawner =>
        {
            spawner.scoreBTTemplate = AddTemplate(kit, pit, "Points", new Vector2(205, 40), kit.Type.Number, kit.Colours.Note);
            spawner.sizeUpBTemplate = AddTemplate(kit, pit, "SizeUp", new Vector2(0, 190), kit.Type.Heading, kit.Colours.MainButton.Top);
        });
    }

    private static BattleText AddTemplate(Kit kit, Component pit, string name, Vector2 start, float size, Color colour)
    {
        var node = pit.Node(name, Spot.At(Alignment.Center, start.X, start.Y, 0, 0));
        return node.Add<BattleText>(text =>
        {
            text._text = kit.Floating(kit.Heavy(node, "Text", Spot.Whole, size), colour);
            text._canvasGroup = node.Add<CanvasGroup>();
            (text._YMoveDelta, text._animationTime) = (start.Y + 2.2f * size, kit.Theme.Seconds.Floating);
            text._YMoveEase = Kit.FastThenSlow;
            text._fadeEase = Curve.Linear(Vector2.Zero, new Vector2(0.65f, 0), Vector2.One);
        });
    }
}
