using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

[StructLayout(LayoutKind.Sequential)]
internal readonly record struct MeshVertex(Vector3 Point, int Normal, Color32 Color, Vector2 Uv);

/// <summary>
/// Packs meshes into vertex and index arrays. Most are flat-shaded, with one colour and one normal for each triangle. Then only the last corner (the
/// provoking vertex) needs these values, and neighbours may share the others: less than half of the vertices remain, which matters most in software
/// rendering.
/// </summary>
internal sealed class MeshPacking
{
    private readonly List<MeshVertex> vertices = [];
    private readonly List<int> corners = [];
    private readonly Dictionary<Vector3, int> firstAt = [];

    // The next vertex at the same place, and whether some triangle looks at this one's values.
    private readonly List<(int Next, bool IsTaken)> links = [];

    private MeshPacking() { }

    /// <summary>True when each triangle is of one colour and one shade, which is that of its last corner.</summary>
    public bool IsFlat { get; private set; }

    public ReadOnlySpan<MeshVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<int> Corners => CollectionsMarshal.AsSpan(corners);

    public static MeshPacking Pack(Mesh mesh)
    {
        var triangles = mesh.Triangles;
        var whole = Combine(mesh);
        var packing = new MeshPacking { IsFlat = mesh.Uvs.IsEmpty && HasFlatTriangles(whole, triangles) };
        if (packing.IsFlat)
        {
            for (int i = 0; i < triangles.Length; i += 3)
                packing.AddTriangle(whole[triangles[i]], whole[triangles[i + 1]], whole[triangles[i + 2]]);
        }
        else
        {
            packing.vertices.AddRange(whole);
            packing.corners.AddRange(triangles);
        }

        return packing;
    }

    private static MeshVertex[] Combine(Mesh mesh)
    {
        var points = mesh.Points;
        var normals = mesh.Normals;
        var colors = mesh.Colors;
        var uvs = mesh.Uvs;
        if (normals.IsEmpty)
            normals = GuessNormals(points, mesh.Triangles);
        var whole = new MeshVertex[points.Length];
        for (int i = 0; i < whole.Length; i++)
        {
            whole[i] = new MeshVertex(points[i], PackNormal(normals[i]),
                colors.IsEmpty ? new Color32(255, 255, 255) : colors[i], uvs.IsEmpty ? default : uvs[i]);
        }

        return whole;
    }

    private static bool HasFlatTriangles(MeshVertex[] whole, ReadOnlySpan<int> triangles)
    {
        for (int i = 0; i < triangles.Length; i += 3)
        {
            ref readonly var a = ref whole[triangles[i]];
            ref readonly var b = ref whole[triangles[i + 1]];
            ref readonly var c = ref whole[triangles[i + 2]];
            if (a.Color != b.Color || a.Color != c.Color || a.Normal != b.Normal || a.Normal != c.Normal)
                return false;
        }

        return true;
    }

    // Large triangles count for more; points that belong to one triangle only get its own normal.
    private static Vector3[] GuessNormals(ReadOnlySpan<Vector3> points, ReadOnlySpan<int> triangles)
    {
        var normals = new Vector3[points.Length];
        for (int i = 0; i < triangles.Length; i += 3)
        {
            int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
            var normal = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        return normals;
    }

    private static int PackNormal(Vector3 normal)
    {
        float length = normal.Length();
        if (!(length > 0))
            return 127 << 8;
        normal *= 127 / length;
        return (byte)(sbyte)MathF.Round(normal.X) | (byte)(sbyte)MathF.Round(normal.Y) << 8 | (byte)(sbyte)MathF.Round(normal.Z) << 16;
    }

    private void AddTriangle(in MeshVertex a, in MeshVertex b, in MeshVertex c)
    {
        // The order has to stay, but the last corner may be any of the three.
        int last;
        if ((last = Find(a, isFree: false)) >= 0 || (last = Find(a, isFree: true)) >= 0)
            Add(Any(b), Any(c), last);
        else if ((last = Find(b, isFree: false)) >= 0 || (last = Find(b, isFree: true)) >= 0)
            Add(Any(c), Any(a), last);
        else if ((last = Find(c, isFree: false)) >= 0 || (last = Find(c, isFree: true)) >= 0)
            Add(Any(a), Any(b), last);
        else
            Add(Any(b), Any(c), Insert(a, isTaken: true));
    }

    private void Add(int first, int second, int last) => corners.AddRange([first, second, last]);

    /// <summary>A vertex at this place with these values, or one that can take them.</summary>
    private int Find(in MeshVertex wanted, bool isFree)
    {
        for (int i = firstAt.GetValueOrDefault(wanted.Point, -1); i >= 0; i = links[i].Next)
        {
            if (!isFree && links[i].IsTaken && vertices[i].Color == wanted.Color && vertices[i].Normal == wanted.Normal)
                return i;
            if (!isFree || links[i].IsTaken)
                continue;
            vertices[i] = wanted;
            links[i] = links[i] with { IsTaken = true };
            return i;
        }

        return -1;
    }

    private int Any(in MeshVertex place) => firstAt.TryGetValue(place.Point, out int found) ? found : Insert(place, isTaken: false);

    private int Insert(in MeshVertex vertex, bool isTaken)
    {
        int place = vertices.Count;
        vertices.Add(vertex);
        links.Add((firstAt.GetValueOrDefault(vertex.Point, -1), isTaken));
        firstAt[vertex.Point] = place;
        return place;
    }
}
