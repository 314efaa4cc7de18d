using System.Numerics;

namespace Quarn.Engine;

/// <summary>Points and triangles. A subclass may make its data at the first reading.</summary>
[Placeholder("drawing")]
public class Mesh : EngineObject
{
    public virtual ReadOnlySpan<Vector3> Points => default;

    public virtual ReadOnlySpan<int> Triangles => default;

    public virtual Bounds Bounds => default;

    public void Set(ReadOnlySpan<Vector3> points, ReadOnlySpan<int> triangles, ReadOnlySpan<Vector3> normals = default,
        ReadOnlySpan<Color32> colors = default, ReadOnlySpan<Vector2> uvs = default) { }
}
