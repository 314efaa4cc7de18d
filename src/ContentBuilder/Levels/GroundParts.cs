/*
 * Gives a level's scene its lighting, its visible ground and a separate floor for collisions.
 * AddGround puts only the ground object into the scene list; contour lines, land and posts hang
 * below it as children. AddFloor makes colliders without renderers, under an object of their own.
 * Both take their outline from Level.Area, so the drawn and the solid ground have to change
 * together. LevelBundles hands the renderer that AddGround returns to the scene's hierarchy
 * component as its floor plane.
 */
using System.Numerics;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds a level's light, its ground, and the land around it.</summary>
internal static class GroundParts
{
    /// <summary>The height of lines and marks above the ground, which prevents z-fighting.</summary>
    public const float LineHeight = 0.01f;

    public const string PostsName = "Posts";

    private const float PostDistance = 6;
    private const float PostMargin = 1.6f;
    private const float Gate = 3.2f;

    public static void AddLight(List<SceneObject> scene)
    {
        var around = new SceneObject("SceneLighting");
        around.AddComponent<SceneLighting>(look => look.AmbientAbove = look.AmbientBelow = new Color(0.93f, 0.93f, 0.93f));
        scene.Add(around);

        var light = new SceneObject("Light").AddComponent<Light>();
        light.Color = new Color(0.115f, 0.115f, 0.115f);
        light.ShadowColor = Palette.Shadow;
        // Points down, to the right and towards the viewer, since z grows away from the viewer;
        // shadows fall to that side.
        light.Transform.Forward = new Vector3(0.61f, -1, -0.51f);
        scene.Add(light.SceneObject);
    }

    /// <summary>Adds the ground, and returns the renderer of the visible floor.</summary>
    public static MeshRenderer AddGround(Level level, List<SceneObject> scene)
    {
        var ground = level.AddFlat("Ground", null, default, level.Bundle.Get("ground", () => GroundShapes.Ground(level.Area)));
        scene.Add(ground.SceneObject);
        level.AddFlat("Contour lines", ground.Transform, default, level.Bundle.Get("contour lines", () => GroundShapes.ContourLines(level.Area, level.Source.Base, LineHeight)));

        // Goes through Level.Add with the plates material, because AddFlat would give it the flat
        // one, in which the pit's opening is cut out.
        var land = Level.Add("Land", ground.Transform, default, level.Bundle.Get("land", () => GroundShapes.Land(level.Area)), level.Bundle.Plates);
        (land.CastsShadows, land.ReceivesShadows) = (false, false);
        AddPosts(level, ground.Transform);
        return ground;
    }

    /// <summary>Adds the floor's collider. Pits are cut out of a polygon, whose plane is then laid onto the ground.</summary>
    public static void AddFloor(Level level, List<SceneObject> scene)
    {
        var floor = new SceneObject("Floor");
        scene.Add(floor);
        var outline = Polygon("Outline", floor, GroundShapes.Outline(level.Area));
        var stamp = Polygon("Stamp", floor, PlateMesh.Polygon(16, 1));
        // Both polygons lie in the XY plane, so the pit's z is used as y here.
        stamp.Transform.LocalPosition = new Vector3(level.Source.Pit, 0);

        var solid = new SceneObject("Solid", floor.Transform).AddComponent<MeshCollider>();
        // Only this object is turned; the two polygons stay upright under the unturned floor
        // object.
        solid.Transform.EulerAngles = new Vector3(90, 0, 0);
        floor.AddComponent<LocationColliderGenerator>(generator =>
            (generator._floor2DCollider, generator._quarn2DCollider, generator._generatedMeshCollider) = (outline, stamp, solid));
    }

    private static PolygonCollider2D Polygon(string name, SceneObject parent, Vector2[] path)
    {
        var polygon = new SceneObject(name, parent.Transform).AddComponent<PolygonCollider2D>();
        polygon.PathCount = 1;
        polygon.SetPath(0, path);
        return polygon;
    }

    /// <summary>A border of posts. Where enemies come in, there are none.</summary>
    private static void AddPosts(Level level, Transform ground)
    {
        var posts = new SceneObject(PostsName, ground);
        var (middle, half) = (level.Area.Center, level.Area.Size / 2);
        // Counts the whole gaps that fit; each side gets one post more than that, centred on the
        // middle. A width of 20 gives 3 gaps and posts at -9, -3, 3 and 9. Dividing by 2f below
        // keeps the half step that integer division would drop.
        int columns = (int)(level.Area.Width / PostDistance), rows = (int)(level.Area.Height / PostDistance);
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i <= columns; i++)
                Add(new Vector2((i - columns / 2f) * PostDistance, side * (half.Y + PostMargin)));
            for (int i = 0; i <= rows; i++)
                Add(new Vector2(side * (half.X + PostMargin), (i - rows / 2f) * PostDistance));
        }

        void Add(Vector2 place)
        {
            place += middle;
            // The distance is tested first, because Build already receives the parent. Without a
            // post model the border is left out.
            if (!Array.Exists(level.Source.EnemyPoints, point => Vector2.Distance(point, place) < Gate) && level.Models.Build("post", posts.Transform) is { } post)
                post.Transform.LocalPosition = Level.OnGround(place);
        }
    }
}
