using System.Globalization;
using System.Numerics;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Models;

/// <param name="Middle">The centre of its lower side; x to the right, y up, z ahead.</param>
/// <param name="Hole">The radius of the hole in its centre.</param>
/// <param name="Node">The moving part that it belongs to, if any.</param>
internal sealed record Plate(Vector2[] Outline, Vector3 Middle, float Thickness, PlateColors Look, bool HasBottom, float Hole, string? Node)
{
    private const float FootThickness = 0.05f;

    public float Top => Middle.Y + Thickness;

    /// <summary>Its greatest distance from the model's vertical axis.</summary>
    public float Reach => Outline.Max(point => (point + new Vector2(Middle.X, Middle.Z)).Length());

    /// <summary>The foot, if there is one, and then all plates in the order of the source.</summary>
    public static IEnumerable<Plate> Of(ModelSource model)
    {
        var place = Vector3.Zero;
        if (model.Foot > 0)
        {
            yield return new Plate(PlateMesh.Disc(model.Foot / 2), place, FootThickness, Palette.Foot, HasBottom: true, 0, null);
            place.Y = FootThickness;
        }

        float below = float.MaxValue;
        bool isOver = false;
        foreach (var pile in model.Piles)
        {
            place = pile.Start ?? place;
            for (int i = 0; i < pile.Radii.Length; i++)
            {
                // What overhangs shows its lower side, and our own buildings change their colour from there on.
                float radius = pile.Radii[i];
                isOver |= radius > below + 0.01f;
                below = radius;
                string colours = pile.Colours ?? model.Colours;
                var look = Palette.Find(colours)!.Value;
                if (isOver && look == Palette.Own)
                    look = Palette.OwnAbove;
                bool isLast = i == pile.Radii.Length - 1;
                yield return new Plate(OutlineOf(pile.Shape, radius, pile.Twist * i)!, place + new Vector3(pile.ShiftOf(i), 0, 0), pile.ThicknessOf(i), look,
                    HasBottom: isOver || model.Foot > 0 && model.Rig || pile.At != null, isLast ? pile.Hole : 0, pile.Node);
                place.Y += pile.ThicknessOf(i);
            }
        }
    }

    /// <summary>The outline of a named shape, or null for an unknown shape.</summary>
    public static Vector2[]? OutlineOf(string shape, float radius, float turn)
    {
        string[] words = shape.Split(' ');
        float[] numbers = [.. words.Skip(1).Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : 0)];
        return (words[0], numbers) switch
        {
            ("disc", []) => PlateMesh.Disc(radius, turn),
            ("polygon", [>= 3 and <= 64]) => PlateMesh.Polygon((int)numbers[0], radius, turn + FrontOf((int)numbers[0])),
            ("lobes", [3 or 5]) => PlateMesh.Lobes((int)numbers[0], radius, turn),
            ("star", [>= 3 and <= 64]) => PlateMesh.Star((int)numbers[0], radius, turn - 90),
            ("arrow", []) => PlateMesh.Arrow(radius),
            ("box", [> 0, > 0]) => PlateMesh.Box(numbers[0] * radius, numbers[1] * radius),
            _ => null,
        };
    }

    public void AddTo(PlateMesh mesh, Vector3 origin)
    {
        var middle = Middle - origin;
        var outline = Array.ConvertAll(Outline, point => point + new Vector2(middle.X, middle.Z));
        if (Hole <= 0)
        {
            mesh.Add(outline, middle.Y, middle.Y + Thickness, Look, HasBottom);
            return;
        }

        float share = Hole / Outline[0].Length();
        var inner = Array.ConvertAll(Outline, point => point * share + new Vector2(middle.X, middle.Z));
        mesh.AddRing(inner, outline, middle.Y + Thickness, Look.Top)
            .AddWall(outline, middle.Y, middle.Y + Thickness, Look.Edge, isInside: false)
            .AddWall(inner, middle.Y, middle.Y + Thickness, Look.Edge, isInside: true);
    }

    /// <summary>A polygon's start angle. Even ones turn a corner to the viewer, hexagons a side. Triangles point away, or they look like hearts.</summary>
    private static float FrontOf(int corners) => corners == 6 ? -60 : corners % 2 == 1 ? 90 : -90;
}
