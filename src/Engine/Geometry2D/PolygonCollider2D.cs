using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Holds a polygon: path 0 is the outline, the others are holes and have to be convex. Nothing collides with it; that takes a mesh collider with the
/// mesh that is made here.
/// </summary>
public sealed class PolygonCollider2D : Component
{
    [Stored] private List<Vector2[]> paths = [];
    private readonly FloorPlan plan = new();
    private readonly Stack<Vector2[]> spare = new();

    /// <summary>The number of paths. Raising it adds empty ones.</summary>
    public int PathCount
    {
        get => paths.Count;
        set
        {
            ThrowIfDestroyed();
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            while (paths.Count > value)
            {
                spare.Push(paths[^1]);
                paths.RemoveAt(paths.Count - 1);
            }

            while (paths.Count < value)
                paths.Add([]);
        }
    }

    /// <summary>Returns a copy of a path.</summary>
    public Vector2[] GetPath(int index) => (Vector2[])paths[Checked(index)].Clone();

    /// <summary>Clears the list and copies a path into it.</summary>
    public void GetPath(int index, List<Vector2> points)
    {
        points.Clear();
        points.AddRange(paths[Checked(index)]);
    }

    /// <summary>Replaces a path. Meshes show the change only when they are next created or updated.</summary>
    public void SetPath(int index, ReadOnlySpan<Vector2> points)
    {
        ThrowIfDestroyed();
        foreach (var point in points)
        {
            if (!float.IsFinite(point.X + point.Y))
                throw new ArgumentException($"{Description}: {point} is no corner of a path, all numbers have to be finite.", nameof(points));
        }

        // Openings are written anew in each step, and trimmed away before: their arrays go round.
        var path = paths[Checked(index)];
        if (path.Length != points.Length)
            path = spare.TryPop(out var used) && used.Length == points.Length ? used : new Vector2[points.Length];
        points.CopyTo(path);
        paths[index] = path;
    }

    /// <summary>Creates a flat floor mesh whose visible and solid side faces -Z. With both flags it lies as the object stands in the world.</summary>
    public Mesh CreateMesh(bool useBodyPosition, bool useBodyRotation)
    {
        var mesh = new FloorMesh(plan) { Name = Name };
        UpdateMesh(mesh, useBodyPosition, useBodyRotation);
        return mesh;
    }

    /// <summary>Brings a mesh from <see cref="CreateMesh"/> up to date with the paths, without allocating a new one.</summary>
    public void UpdateMesh(Mesh mesh, bool useBodyPosition, bool useBodyRotation)
    {
        if (mesh is not FloorMesh { IsDestroyed: false } floor || floor.Plan != plan)
            throw new ArgumentException($"{Description}: only a living mesh from its own {nameof(CreateMesh)} can be updated.", nameof(mesh));
        floor.Take(plan.Cut(paths, this), useBodyPosition ? Transform.Position : default,
            useBodyRotation ? Transform.Rotation : Quaternion.Identity, Transform.WorldScale.AsVector2());
    }

    internal override void FieldsRead()
    {
        for (int i = 0; i < paths.Count; i++)
            paths[i] ??= [];
    }

    private int Checked(int index) => (uint)index < (uint)paths.Count
        ? index
        : throw new ArgumentOutOfRangeException(nameof(index), index, $"{Description} has {paths.Count} paths.");
}
