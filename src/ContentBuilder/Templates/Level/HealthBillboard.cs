using System.Numerics;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds an enemy's health bar: five acid plates in a dark frame. Lengths are in world units.</summary>
internal static class HealthBillboard
{
    private const float Border = 0.08f;

    private static readonly Vector2 Room = new(1.4f, 0.22f);

    /// <summary>Where damage numbers start: on the enemy's body and a little in front, so that they are still near it at the top of their jump.</summary>
    private static readonly Vector3 NumberStart = new(0, -0.9f, -1);

    public static Component Make(Kit kit)
    {
        var root = new SceneObject("HPBillboard") { Layer = SceneLayers.HPBar };
        int order = 0;
        return root.AddComponent<HPBillboardHierarchy>(bar =>
        {
            bar.rotationConstraint = root.AddComponent<RotationConstraint>();
            bar.background = Part("Frame", kit.Art.Bar, kit.Colours.Ink, Room + new Vector2(2 * Border));
            var empty = Part("Empty", kit.Art.Bar, Palette.Land[3].Top, Room);
            bar.midground = Fill("Lost", kit.Colours.Paper);
            bar.foreground = Fill("Left", kit.Colours.Attack.Edge);
            bar.trim = [empty, Part("Gaps", kit.Art.Gaps, kit.Colours.Ink, Room)];
            bar.bossMarker = Part("Boss", kit.Art.Disc, kit.Colours.MainButton.Edge, new Vector2(2 * Room.Y)).Inactive();
            bar.bossMarker.Transform.LocalPosition = new Vector3(-Room.X / 2 - 1.5f * Room.Y, 0, 0);

            // Its copies are seen. No name label: enemies have no names.
            bar.damageLabel = kit.Floating(kit.Heavy(root.Transform, "Damage", Spot.Sized(0, 0), 2.25f), Color.White);
            bar.damageLabel.Transform.LocalPosition = NumberStart;
        });

        SpriteRenderer Part(string name, Sprite sprite, Color colour, Vector2 size) =>
            new SceneObject(name, root.Transform) { Layer = root.Layer }.AddComponent<SpriteRenderer>(part =>
                (part.Sprite, part.Color, part.Size, part.SortingOrder) = (sprite, colour, size, order++));

        SpriteRenderer Fill(string name, Color colour)
        {
            var part = Part(name, kit.Art.Fill, colour, Vector2.One);
            (part.Transform.LocalPosition, part.Transform.LocalScale) = (new Vector3(-Room.X / 2, 0, 0), new Vector3(Room, 1));
            return part;
        }
    }
}
