/*
 * Turns a level's description and its row in quarn_levels into the bytes of a bundle with one
 * scene. Make loads both, checks that there is room for navigation, and passes a Level to
 * BuildScene, which runs the part builders in turn. The builders share the scene list and a list
 * of excluded renderers, which has to be complete before AddPlaces copies it. Placed items, spawn
 * points and templates are made here, the rest in the other part classes.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Models;
using QuarnBuildingModule;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Makes the bundle of each level: one scene, with everything that the game looks for in it.</summary>
internal static class LevelBundles
{
    /// <summary>
    /// Null if the description can't be read or the level has no room for navigation. A name
    /// without a row in quarn_levels throws in First instead.
    /// </summary>
    public static byte[]? Make(Sources sources, string name)
    {
        if (sources.Read<LevelSource>(Level.FileOf(name)) is not { } source)
            return null;
        using var bundle = new GraphicsBundle();
        var row = sources.Tables.Rows("quarn_levels").First(row => row["bundle"] == name);
        var level = new Level(row, source, bundle, new ModelBuilder(bundle, sources), sources);
        if (!NavigationParts.HasRoom(level))
            return null;
        bundle.AddScene(name, BuildScene(level));
        return bundle.ToBytes();
    }

    private static List<SceneObject> BuildScene(Level level)
    {
        var scene = new List<SceneObject>();
        var excluded = new List<MeshRenderer>();
        GroundParts.AddLight(scene);
        var floor = GroundParts.AddGround(level, scene);
        GroundParts.AddFloor(level, scene);
        PitParts.Add(level, scene);
        BuildingParts.AddBase(level, scene, excluded);

        // Holds only buildings that were really built, so that PlotParts can look them up by name.
        var buildings = new Dictionary<string, BuildingParts.Building>();
        foreach (var (name, place) in level.Source.Buildings)
        {
            if (BuildingParts.Add(level, name, place, scene) is not { } building)
                continue;
            buildings.Add(name, building);
            excluded.AddRange(building.Grounds);
        }

        // Has to follow the loop above, which fills the buildings, and precede AddPlaces, which
        // takes the excluded renderers.
        PlotParts.Add(level, scene, buildings, excluded);
        AddItems(level, scene);
        AddPlaces(level, scene, floor, excluded);
        AddTemplates(level, scene);
        NavigationParts.Add(level, scene);
        return scene;
    }

    /// <summary>
    /// The turn depends on the position alone, so each build gives the same angles. At (3, 2) a
    /// GreenSphere gets 3 * 37 + 2 * 11 = 133, modulo 120, so 13 degrees; other types get 3 * 7 =
    /// 21. A negative x can give a negative angle.
    /// </summary>
    private static void AddItems(Level level, List<SceneObject> scene)
    {
        foreach (var (name, places) in level.Source.Items)
        {
            if (level.Sources.Tables.Find("quarn_resource", name) is not { } resource)
                continue;
            var type = (ProductionItemsEnum)(level.Sources.Tables.Find("production_items", resource["item"])?.Id ?? 0);
            foreach (var place in places)
            {
                // The model depends on the name, not the place, so one failure ends the whole
                // group.
                if (level.Models.BuildItem(name) is not { } item)
                    break;
                item.Transform.LocalPosition = Level.OnGround(place, ModelBuilder.ItemPivot);

                // Turned by its place, so that neighbours don't look copied. Angular things stay nearly in line.
                item.Transform.EulerAngles = new Vector3(0, type == ProductionItemsEnum.GreenSphere ? (place.X * 37 + place.Y * 11) % 120 : place.X * 7 % 24, 0);
                ModelBundles.MakeSwallowable(item, type, resource.Id);
                scene.Add(item);
            }
        }
    }

    private static void AddPlaces(Level level, List<SceneObject> scene, MeshRenderer floor, List<MeshRenderer> excluded)
    {
        var places = new SceneObject("Places");
        scene.Add(places);
        places.AddComponent<QuarnSceneHierarchy>(hierarchy =>
        {
            hierarchy.FloorPlane = floor;
            hierarchy.ExcludedObjects = [.. excluded];
            // Keeps the order of ItemAreas, because table rows name these points by their index.
            hierarchy.ResourceSpawnAreaPoints = Array.ConvertAll(level.Source.ItemAreas, place => Level.AddPoint("Items", places.Transform, Level.OnGround(place)));
        });
        places.AddComponent<EnemySpawnersContainer>(enemies =>
            enemies.spawnersPositions = Array.ConvertAll(level.Source.EnemyPoints, place => Level.AddPoint("Enemies", places.Transform, Level.OnGround(place))));
    }

    /// <summary>
    /// The pointer is registered with the bundle as a template and not added to the scene list; the
    /// holder in the scene refers to its component.
    /// </summary>
    private static void AddTemplates(Level level, List<SceneObject> scene)
    {
        var holder = new SceneObject("Templates");
        scene.Add(holder);
        holder.AddComponent<TemplateHolder>(templates =>
        {
            templates.TurelProjectile = ShotParts.Add(level, "shot");
            templates.EnemyProjectile = ShotParts.Add(level, "enemy_shot");
            templates.ObjectPointerHierrachy = Pointer();
        });

        ObjectPointerHierrachy Pointer()
        {
            var pointer = new SceneObject("pointer");
            // The pointer's model is required: where a missing item is skipped, a null here
            // throws.
            var hierarchy = pointer.AddComponent<ObjectPointerHierrachy>(added => added.Arrow = level.Models.Build("pointer", pointer.Transform)!.Transform);

            // Its shadow would look like one more thing on the ground.
            hierarchy.Arrow.SceneObject.GetComponent<MeshRenderer>()!.CastsShadows = false;
            level.Bundle.AddTemplate("pointer", pointer);
            return hierarchy;
        }
    }
}
