using System.Numerics;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>A level that is being built, and what its parts need to know of it.</summary>
internal sealed record Level(SourceRow Row, LevelSource Source, GraphicsBundle Bundle, ModelBuilder Models, Sources Sources)
{
    public string Name => Row["bundle"];

    public string File => FileOf(Name);

    /// <summary>The rectangle in which the pit can move.</summary>
    public Rect Area { get; } = AreaOf(Row);

    public static string FileOf(string name) => $"levels/{name}.json";

    public static Rect AreaOf(SourceRow row)
    {
        float x = row.Float("size_x_min"), z = row.Float("size_y_min");
        return new Rect(x, z, row.Float("size_x_max") - x, row.Float("size_y_max") - z);
    }

    public static Vector3 OnGround(Vector2 place, float height = 0) => new(place.X, height, place.Y);

    /// <summary>Adds a flat mesh on the ground; the pit's opening is cut out of it too.</summary>
    public MeshRenderer AddFlat(string name, Transform? parent, Vector3 position, Mesh? mesh)
    {
        var shown = Add(name, parent, position, mesh, Bundle.Flat);
        shown.CastsShadows = false;
        return shown;
    }

    public static MeshRenderer Add(string name, Transform? parent, Vector3 position, Mesh? mesh, Material material)
    {
        var shown = new SceneObject(name, parent).AddComponent<MeshRenderer>();
        shown.Transform.LocalPosition = position;
        shown.Mesh = mesh;
        shown.SharedMaterials = [material];
        return shown;
    }

    public static Transform AddPoint(string name, Transform? parent, Vector3 position)
    {
        var point = new SceneObject(name, parent).Transform;
        point.LocalPosition = position;
        return point;
    }
}
