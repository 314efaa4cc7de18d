/*
 * Puts together two kinds of marker, each a root whose hierarchy component holds references to the
 * parts that change in play. The visible parts hang below the root as Content, while the root
 * itself carries the jolt and the fade group, which lets the pointer through.
 */
using System.Numerics;
using QuarnBuildingModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the templates of the on-screen markers for plots and targets.</summary>
internal static class Markers
{
    /// <summary>A sign that hangs from its place, as wide as its words.</summary>
    public static Component MakePlotMarker(Kit kit)
    {
        const float height = 76;
        // With its pivot at the middle of the upper edge, the marker hangs below the point where
        // it is placed.
        var root = Nodes.Root("PlotMarker", Spot.Sized(200, height)).Pivoted(0.5f, 1);
        var sign = root.Picture("Sign", kit.Art.Sign.Sprite, Spot.Sized(200, height));
        var row = sign.Row(8, Alignment.Center);
        (row.FitsContent, row.Padding) = (true, new Vector4(20, 0, 20, 0));
        return root.Add<FollowingMarkerHierarchy>(marker =>
        {
            (marker.Content, marker.Fade) = (sign.SceneObject, root.LetPointerThrough());
            marker.Jolt = root.Jolting(sign, growth: 0.18f);
            marker.StaticIcon = sign.Picture("Icon", null, Spot.Sized(54, 54));
            marker.Text = kit.Heavy(sign, "Paid", Spot.Sized(0, 0), kit.Type.Button);
        });
    }

    /// <summary>A dark disc with icon, distance and health, and an arrow that runs around it.</summary>
    public static Component MakeTargetMarker(Kit kit)
    {
        const float disc = 132;
        var root = Nodes.Root("TargetMarker", Spot.Sized(204, 204));
        var content = root.Node("Content", Spot.Whole);
        return root.Add<TargetMarkerHierarchy>(marker =>
        {
            (marker.Content, marker.Fade) = (content.SceneObject, root.LetPointerThrough());
            // Drawn first, so the discs cover its middle: (204 - 132) / 2 = 36 units remain around
            // them, where the arrow circles when the whole picture turns.
            marker.SpinningIcon = content.Picture("Arrow", kit.Art.Arrow, Spot.Whole);
            content.Picture("Line", kit.Art.Disc, Spot.Sized(disc, disc), kit.Colours.Ink);
            // Smaller by one line width on each side, so the ink disc behind it shows as a rim.
            var face = content.Picture("Disc", kit.Art.Disc, Spot.Sized(disc, disc).Grown(-kit.Theme.Shapes.Line), kit.Colours.Button.Edge);
            marker.StaticIcon = content.Picture("Icon", null, Spot.At(Alignment.Center, 0, 30, 52, 52));
            marker.Text = kit.Heavy(content, "Distance", Spot.At(Alignment.Center, 0, -14, disc - 16, 44), kit.Type.Smallest);

            var bar = content.Picture("Health", kit.Art.Bar, Spot.At(Alignment.Center, 0, -41, 64, 14), kit.Colours.Ink);
            // Two units of ink stay visible on each side, which leaves 60 by 10 for the fill.
            var room = bar.Node("Room", Spot.Whole.Grown(-2));
            var fill = room.Picture("Fill", kit.Art.Bar, Spot.Whole, kit.Colours.Base.Top);
            marker.Slider = bar.Progress(fill);
            marker.Slider.Value = 1;
            marker.Alarm = root.Add<BaseAlarm>(alarm =>
            {
                alarm.jolt = root.Jolting(content, growth: 0.25f);
                // Both images keep their own sprite here, so the alarm changes only their colour.
                alarm.images =
                [
                    new AlarmImage { image = face, otherSprite = face.Sprite, otherColor = kit.Colours.Danger.Edge },
                    new AlarmImage { image = fill, otherSprite = fill.Sprite, otherColor = kit.Colours.Danger.Top },
                ];
            });
        });
    }
}
