/*
 * Draws a box between two stored corners, with a mesh made in code. Awake builds the mesh once, so
 * later changes to the corners or the colour have no effect, while Update reads the speed each
 * frame.
 */
using System.Numerics;

namespace Quarn.Game;

/// <summary>A box of one colour, which turns if it is told to.</summary>
internal sealed class Box : Component
{
    [Stored] private Vector3 from = default;
    [Stored] private Vector3 to = Vector3.One;
    [Stored] private Color color = Color.White;
    [Stored] private float turnsPerSecond = 0;

    protected override void Awake()
    {
        var renderer = SceneObject.AddComponent<MeshRenderer>();
        renderer.Mesh = MakeMesh(from, to);
        renderer.Material.Color = color;
    }

    protected override void Update()
    {
        // At 0.25 turns per second, 6 seconds give 1.5 turns, of which 0.5 remains: half a circle.
        // It replaces the local rotation and goes around the object's origin, not the box's
        // middle.
        if (turnsPerSecond != 0)
            Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)(Time.Elapsed * turnsPerSecond % 1) * MathF.Tau);
    }

    // Each side has points of its own, in its own shade, since nothing lights them.
    private static Mesh MakeMesh(Vector3 from, Vector3 to)
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        var shades = new List<Color32>();
        AddSides(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, 190);
        AddSides(Vector3.UnitY, Vector3.UnitZ, Vector3.UnitX, 255);
        AddSides(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY, 225);

        var mesh = new Mesh();
        mesh.Set([.. points], [.. triangles], colors: [.. shades]);
        return mesh;

        void AddSides(Vector3 outward, Vector3 along, Vector3 across, byte shade)
        {
            AddSide(outward, along, across, shade);
            // Swapping the two directions keeps the winding the same as seen from outside on the
            // opposite side.
            AddSide(-outward, across, along, shade);
        }

        void AddSide(Vector3 outward, Vector3 along, Vector3 across, byte shade)
        {
            int first = points.Count;
            foreach (var corner in (Vector3[])[-along - across, along - across, along + across, across - along])
            {
                // For corners (0, 0, 0) and (1, 1, 1), outward X with corner -Y-Z gives (1, 0, 0).
                points.Add(Vector3.Lerp(from, to, 0.5f) + (to - from) * (outward + corner) / 2);
                shades.Add(new Color32(shade, shade, shade));
            }
            // Two triangles share the diagonal from the first to the third point. The second side
            // starts at 4 and gives 4, 5, 6 and 4, 6, 7.
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
