using System.Numerics;

namespace Quarn.ContentBuilder.Shapes;

/// <summary>The meshes of the pit, which looks like a hill turned inside out. All are made for radius 1.</summary>
internal static class PitShapes
{
    /// <summary>The number of plates around the rim that show the progress to the next size.</summary>
    public const int PlateCount = 10;

    /// <summary>From the pit's middle to the middle of a plate.</summary>
    public const float PlateDistance = 1.3f;

    private const int Corners = 64;
    private const float LipInside = 0.985f;
    private const float LipOutside = 1.045f;
    private const float PlateWidth = 0.11f;
    private const float PlateAngle = 29;

    /// <summary>The bands of the pit's wall from the top down, one mesh each. Two make the last piece of the way into the dark.</summary>
    public static Mesh[] Bands()
    {
        var bands = new Mesh[Palette.Pit.Length];
        var outline = Circle(1.005f);
        float height = 0;
        for (int i = 0; i < bands.Length; i++)
        {
            float depth = DepthOfBand(i);
            var band = new PlateMesh().AddWall(outline, height - depth, height, Palette.Pit[i], isInside: true);
            height -= depth;
            if (i == bands.Length - 1)
                band.AddFace(outline, height, Palette.Deep, Vector3.UnitY);
            bands[i] = band.ToMesh($"Band {i + 1}");
        }

        return bands;
    }

    /// <summary>A dark wall just behind the bands. It hides what stands below the floor while the bands appear one by one.</summary>
    public static Mesh Lining()
    {
        var outline = Circle(1.03f);
        float bottom = -Enumerable.Range(0, Palette.Pit.Length).Sum(DepthOfBand) - 0.03f;
        return new PlateMesh().AddWall(outline, bottom, -0.03f, Palette.Deep, isInside: true).AddFace(outline, bottom, Palette.Deep, Vector3.UnitY).ToMesh("Lining");
    }

    /// <summary>A disc on the ground, of which the pit's opening leaves a ring.</summary>
    public static Mesh Disc(Color32 color) => new PlateMesh().AddFace(Circle(1), 0, color, Vector3.UnitY).ToMesh("Rim");

    /// <summary>
    /// The inner edge of a rim, and its thickness down to the ground. An opening is cut pixel by pixel, so its own edge is ragged,
    /// and the ground would show between rim and bands.
    /// </summary>
    public static Mesh Lip(Color32 color, float thickness) => new PlateMesh()
        .AddRing(Circle(LipInside), Circle(LipOutside), 0, color)
        .AddWall(Circle(LipInside), -thickness, 0, color, isInside: true)
        .ToMesh("Lip");

    /// <summary>Twelve teeth that point inwards from radius 1.</summary>
    public static Mesh Teeth()
    {
        var teeth = new PlateMesh();
        for (int i = 0; i < 12; i++)
        {
            float angle = i * MathF.PI / 6;
            teeth.AddFace([At(angle - 0.1f, 1), At(angle + 0.1f, 1), At(angle, 0.78f)], 0, Palette.Ink, Vector3.UnitY);
        }

        return teeth.ToMesh("Teeth");
    }

    /// <summary>A plate around its own middle, as it lies above the pit.</summary>
    public static Mesh Plate(Color32 color)
    {
        const float inner = PlateDistance - PlateWidth / 2, outer = PlateDistance + PlateWidth / 2;
        return new PlateMesh(new Vector3(0, 0, -PlateDistance)).AddArc(inner, outer, 90 - PlateAngle / 2, 90 + PlateAngle / 2, 0, color).ToMesh("Plate");
    }

    private static float DepthOfBand(int band) => band < 5 ? 0.34f : 0.6f;

    private static Vector2 At(float angle, float distance) => new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance;

    private static Vector2[] Circle(float radius) => PlateMesh.Polygon(Corners, radius);
}
