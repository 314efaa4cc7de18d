using System.Numerics;

namespace Quarn.Engine;

/// <summary>Vertices and triangles, wound clockwise as seen from outside. A subclass may build its data lazily.</summary>
public class Mesh : EngineObject
{
    [Stored] private Vector3[] points = [];
    [Stored] private int[] triangles = [];
    [Stored] private Vector3[] normals = [];
    [Stored] private Color32[] colors = [];
    [Stored] private Vector2[] uvs = [];
    private Bounds? bounds;

    public virtual ReadOnlySpan<Vector3> Points => points;

    public virtual ReadOnlySpan<int> Triangles => triangles;

    /// <summary>One for each point, or empty: then they are computed from the triangles.</summary>
    public virtual ReadOnlySpan<Vector3> Normals => normals;

    /// <summary>Empty, or one for each point.</summary>
    public virtual ReadOnlySpan<Color32> Colors => colors;

    /// <summary>Empty, or one for each point, from the lower left corner of the texture.</summary>
    public virtual ReadOnlySpan<Vector2> Uvs => uvs;

    public virtual Bounds Bounds => bounds ??= Enclose(Points);

    public override long MemorySize => points.Length * 12L + triangles.Length * 4L + normals.Length * 12L + colors.Length * 4L + uvs.Length * 8L;

    /// <summary>Rises with each change, so that the GPU's copy can be recognised as stale.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>The copy on the GPU, made when the mesh is first drawn.</summary>
    internal MeshBuffers? Buffers { get; set; }

    public void Set(ReadOnlySpan<Vector3> points, ReadOnlySpan<int> triangles, ReadOnlySpan<Vector3> normals = default,
        ReadOnlySpan<Color32> colors = default, ReadOnlySpan<Vector2> uvs = default)
    {
        if (triangles.Length % 3 != 0)
            throw new ArgumentException($"Mesh '{Name}': {triangles.Length} corners make no whole triangles; give three for each.", nameof(triangles));
        foreach (int corner in triangles)
        {
            if ((uint)corner >= (uint)points.Length)
                throw new ArgumentException($"Mesh '{Name}': a triangle names point {corner}, but there are {points.Length}.", nameof(triangles));
        }

        CheckCount(normals.Length, points.Length, nameof(normals));
        CheckCount(colors.Length, points.Length, nameof(colors));
        CheckCount(uvs.Length, points.Length, nameof(uvs));
        this.points = points.ToArray();
        this.triangles = triangles.ToArray();
        this.normals = normals.ToArray();
        this.colors = colors.ToArray();
        this.uvs = uvs.ToArray();
        Changed();
    }

    internal override EngineObject CopyAsset()
    {
        var copy = new Mesh();
        copy.Set(Points, Triangles, Normals, Colors, Uvs);
        return copy;
    }

    internal override void DestroySelf()
    {
        Buffers?.Dispose();
        base.DestroySelf();
    }

    /// <summary>Invalidates the bounds and the GPU's copy. Subclasses call it when their data has changed.</summary>
    protected void Changed()
    {
        bounds = null;
        Version++;
    }

    private static Bounds Enclose(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }

        return Bounds.FromCorners(min, max);
    }

    private void CheckCount(int count, int points, string what)
    {
        if (count != 0 && count != points)
            throw new ArgumentException($"Mesh '{Name}': {count} {what} for {points} points; give one for each, or none.", what);
    }
}
