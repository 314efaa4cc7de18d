/*
 * Draws navigation data as thin plates under one root object, whose active flag is the only record
 * of whether the overlay is shown. The blocked cells become a mesh once, in the constructor, while
 * Follow builds the paths' mesh anew on each call. The overlay starts hidden.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A debug overlay on the ground: the unwalkable areas, and the figures' paths with their corners.</summary>
internal sealed class WaysPicture
{
    private const float CellHeight = 0.02f;
    /// <summary>
    /// Slightly above the cells, so that a path stays visible where it crosses one.
    /// </summary>
    private const float WayHeight = 0.03f;
    private const float HalfWayWidth = 0.04f;

    private readonly Material flat = new(Shader.Find("Quarn/Floor")!);
    private readonly SceneObject root = new("Ways");
    private readonly MeshRenderer ways;

    public WaysPicture(NavMeshData data)
    {
        Add("Blocked").Mesh = BlockedCells(data);
        ways = Add("Corners");
        IsShown = false;
    }

    public bool IsShown { get => root.ActiveSelf; set => root.SetActive(value); }

    public void Follow(List<GalleryFigure> figures)
    {
        // While hidden, the old mesh stays as it is; the next call after showing replaces it.
        if (!IsShown)
            return;
        var mesh = new PlateMesh();
        foreach (var figure in figures)
        {
            var corners = figure.Agent.Exists() ? figure.Agent.Corners : [];
            // A leg needs two corners, so a path with fewer draws nothing.
            for (int i = 1; i < corners.Length; i++)
                AddLeg(mesh, Flat(corners[i - 1]), Flat(corners[i]));
        }

        // Each call makes a new mesh, so the old one has to go or they would pile up.
        EngineObject.Destroy(ways.Mesh);
        ways.Mesh = mesh.ToMesh("Corners");
    }

    private static Mesh BlockedCells(NavMeshData data)
    {
        var mesh = new PlateMesh();
        // Four fifths of a cell leaves gaps that keep neighbours apart to the eye.
        var cell = PlateMesh.Box(NavMeshData.CellSize * 0.8f, NavMeshData.CellSize * 0.8f);
        for (int row = 0; row < data.Rows; row++)
        {
            for (int column = 0; column < data.Columns; column++)
            {
                if (!data.IsFree(column, row))
                    mesh.AddFace(Moved(cell, Flat(data.MiddleOf(column, row))), CellHeight, Palette.GroundEdge, Vector3.UnitY);
            }
        }

        return mesh.ToMesh("Blocked");
    }

    private static void AddLeg(PlateMesh mesh, Vector2 from, Vector2 to)
    {
        // Normalizing a zero vector would give NaN corners.
        if (from == to)
            return;
        var along = Vector2.Normalize(to - from) * HalfWayWidth;
        // A quarter turn: a leg towards +Y has along (0, 0.04) and right (0.04, 0), which makes a
        // strip 0.08 wide.
        var right = new Vector2(along.Y, -along.X);
        mesh.AddFace([from + right, to + right, to - right, from - right], WayHeight, Palette.FullPlate, Vector3.UnitY);
        mesh.AddFace(Moved(PlateMesh.Disc(0.14f), to), WayHeight, Palette.FullPlate, Vector3.UnitY);
    }

    private static Vector2[] Moved(Vector2[] outline, Vector2 place) => Array.ConvertAll(outline, point => point + place);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);

    private MeshRenderer Add(string name) =>
        new SceneObject(name, root.Transform).AddComponent<MeshRenderer>(shown => (shown.SharedMaterials, shown.CastsShadows) = ([flat], false));
}
