using System.Numerics;

namespace Quarn.Gallery;

/// <summary>The gallery's pit: a glowing rim, bands that lead down into the dark, and the opening in the floor above them.</summary>
internal sealed class Pit
{
    private const int Corners = 64;
    private const float RimHeight = 0.02f;

    private readonly Transform node;

    public Pit(Stage stage, Vector3 position)
    {
        var opening = new SceneObject("Pit").AddComponent<FloorOpening>();
        node = opening.Transform;
        node.Position = position;
        foreach (var band in PitShapes.Bands())
            stage.AddSelfLit(band, position).Transform.SetParent(node, keepWorld: true);
        stage.AddSelfLit(MakeRim(7), position).Transform.SetParent(node, keepWorld: true);
        stage.AddSelfLit(PitShapes.Lip(Palette.Rim, RimHeight), position + new Vector3(0, RimHeight, 0)).Transform.SetParent(node, keepWorld: true);
    }

    public Vector3 Position { get => node.Position; set => node.Position = value; }

    public float Radius { get => node.LocalScale.X; set => node.LocalScale = new Vector3(value); }

    /// <summary>The rim and, around it, ten plates that show the progress to the next size.</summary>
    private static Mesh MakeRim(int fullPlates)
    {
        var plates = new PlateMesh().AddRing(Circle(0.99f), Circle(1.13f), RimHeight, Palette.Rim);
        for (int i = 0; i < PitShapes.PlateCount; i++)
        {
            float from = 90 - i * 36 - 3.5f;
            plates.AddArc(1.23f, 1.34f, from - 29, from, RimHeight, i < fullPlates ? Palette.FullPlate : Palette.GroundEdge);
        }

        return plates.ToMesh("Rim");
    }

    private static Vector2[] Circle(float radius) => PlateMesh.Polygon(Corners, radius);
}
