/*
 * Reads a built level back and compares its scene with the LevelPlan of the same bundle, reporting
 * differences to the Inspection. The first Check loads scene and plan and hands them to the
 * second, which runs the general ObjectRules and goes on only if no required reference is unset.
 * The pit, layers, lists, buildings, plots, items and triangle counts are then checked one after
 * another, and a part that is missing is reported without ending the rest. Order matters in
 * several lists, because they are compared entry by entry with the plan.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Tables;
using QuarnBuildingModule;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that a level's scene has every object, reference and layer that the client looks for.</summary>
internal static class LevelSceneRules
{
    /// <summary>
    /// The limit is inclusive: exactly 60,000 triangles pass, and 60,001 bring the advice.
    /// </summary>
    private const int MostTriangles = 60_000;
    /// <summary>
    /// Counts only what CameraView shows from the farthest distance, so a level can keep the total
    /// and still break this one.
    /// </summary>
    private const int MostTrianglesInView = 40_000;

    /// <summary>
    /// First throws if no plan has this bundle's name, so each level bundle needs a row whose
    /// "bundle" is equal to it.
    /// </summary>
    public static void Check(Inspection inspection)
    {
        inspection.Need(inspection.Bundle.ScenePaths.Count == 1, "It needs exactly one scene.");
        var plan = LevelPlan.All(inspection.Sources).First(plan => plan.Row["bundle"] == inspection.Name);
        Check(new ObjectTree(Scenes.Read(inspection.Name)), plan, inspection);
        // Objects that the bundle holds outside its scene get the general checks only. The result
        // is dropped because nothing after this relies on their references.
        ObjectRules.Check(new ObjectTree(inspection.Bundle.LoadAll<SceneObject>()), inspection);
    }

    public static void Check(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        // The checks below use stored references without testing them for null, so one unset field
        // would end in an exception instead of a list of problems. Colliders without size and
        // missing shaders are reported too, but do not stop here.
        if (!ObjectRules.Check(scene, inspection))
            return;
        PitSceneRules.Check(scene, plan, inspection);
        OnlyPlotsAreInteractive(scene, inspection);
        ListsAreComplete(scene, plan, inspection);
        // One has already reported a missing or inactive base, so the pattern just skips the
        // height check then.
        if (scene.One<PlayerBase>(inspection) is { } playerBase)
            inspection.Need(playerBase.Transform.Position.Y == 0, "The base has to stand on the ground.");
        BuildingsAreThere(scene, plan, inspection);
        PlotsAreThere(scene, plan, inspection);
        foreach (var item in scene.All<ResourceItem>())
            BundleRules.ItemCanBeSwallowed(item.SceneObject, inspection);
        TrianglesAreFew(scene, plan, inspection);
    }

    /// <summary>Only plots may be on the interactive layer: an item there would be swallowed from afar, whatever its size.</summary>
    private static void OnlyPlotsAreInteractive(ObjectTree scene, Inspection inspection)
    {
        // Renderers and colliders are covered even while inactive, as they may be switched on
        // later.
        foreach (var part in scene.All<Component>().Where(part => part is Renderer or Collider))
        {
            // A part belongs to a plot if it, or any ancestor, carries the
            // ObjectInteractionComponent.
            bool isPlot = ObjectTree.Upwards(part.Transform).Any(node => node.SceneObject.GetComponent<ObjectInteractionComponent>() != null);
            // The comparison works both ways: it catches a plot's part that is off the interactive
            // layer and any other part that is on it.
            if (isPlot != (part.SceneObject.Layer == SceneLayers.InteractiveObject))
                inspection.Error($"{ObjectTree.PathOf(part)} is on layer {part.SceneObject.Layer}; layer {SceneLayers.InteractiveObject} is for the zones and pictures of plots, and for nothing else.");
        }
    }

    private static void ListsAreComplete(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        // The results are not needed: One reports by itself if there is not exactly one, or if it
        // is inactive.
        scene.One<TemplateHolder>(inspection);
        scene.One<NavMeshSurface>(inspection);
        // SequenceEqual wants the same points in the same order, without tolerance. Heights are
        // ignored, since PlaceOf drops them.
        if (scene.One<EnemySpawnersContainer>(inspection) is { } gates)
            inspection.Need(gates.spawnersPositions.Select(PlaceOf).SequenceEqual(plan.Source.EnemyPoints), "Its enemy points are not those of the description.");
        if (scene.One<QuarnSceneHierarchy>(inspection) is not { } places)
            return;
        inspection.Need(places.ResourceSpawnAreaPoints.Select(PlaceOf).SequenceEqual(plan.Source.ItemAreas), "Its item areas are not those of the description.");
        // The list pattern accepts exactly one material; a second one fails even if the first has
        // the right shader.
        inspection.Need(places.FloorPlane.SharedMaterials is [{ Shader.Name: GraphicsBundle.FloorShader }], "The visible floor needs the shader that cuts the opening.");
        // One excluded object under each base, building or plot is enough; it need not be the
        // component's own object.
        foreach (var built in scene.All<Component>().Where(built => built is PlayerBase or BuildingComponent or ObjectInteractionComponent))
            inspection.Need(Array.Exists(places.ExcludedObjects, shown => shown.Transform.IsChildOf(built.Transform)),
                $"{ObjectTree.PathOf(built)} is not excluded, so things would be scattered onto it.");
    }

    private static void BuildingsAreThere(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        var tables = plan.Sources.Tables;
        foreach (var (name, place) in plan.Source.Buildings)
        {
            string key = $"{plan.Row["bundle"]} {name}";
            // Both no match and two matches fail the pattern. The checks below need the single
            // building, hence the continue.
            if (scene.All<BuildingComponent>().Where(building => building.SceneObject.Name == key).ToArray() is not [var building] || !ObjectTree.IsActive(building))
            {
                inspection.Error($"The player's save needs one active building called \"{key}\".");
                continue;
            }

            // The grades come from the tables, so a grade added there also demands another entry
            // in GradesObjects, and another head unless it is a wall or a lightning tower.
            int grades = place.Grades(tables).Count();
            inspection.Need(building.EntryId == tables.Find("quarn_buildings", place.Kind)?.Id, $"\"{key}\" has the row of another kind.");
            inspection.Need(building.GradesObjects.Length == grades && Array.TrueForAll(building.GradesObjects, grade => grade.ObjectsToActivate.Length > 0),
                $"\"{key}\" needs objects for each of its {grades} grades.");
            if (place.IsWall(tables))
                inspection.Need(building is ComplexBuildingComponent { IsComplex: true, Segments.Length: > 0 }, $"\"{key}\" is a wall, so it has to be complex and have segments.");
            else
                inspection.Need(building.IsLightningTower || building.Heads.Length == grades, $"\"{key}\" needs a head for each of its {grades} grades.");
        }
    }

    private static void PlotsAreThere(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        // Compares ids in the tree's order with the plan's rows, so swapping two plots in the
        // scene fails even though none is missing.
        inspection.Need(scene.All<ObjectInteractionComponent>().Select(plot => plot.EntryId).SequenceEqual(plan.Plots.Select(row => row.Id)),
            "Its plots are not those of the description, in their order.");
        foreach (var plot in scene.All<ObjectInteractionComponent>())
        {
            var node = plot.Transform;
            inspection.Need(ObjectTree.IsActive(plot) && plot.Building != null, $"Plot {plot.EntryId} has to be active, and have a building.");
            // ChildCount is tested first, so that GetChild is not asked for a child that does not
            // exist. Children in the order picture, zone pass if plot.Object is the picture; the
            // order zone, picture fails.
            inspection.Need(node.ChildCount >= 2 && node.GetChild(0).SceneObject == plot.Object && plot.InteractiveZones is [var zone] && zone.Transform.Parent == node,
                $"Plot {plot.EntryId} needs what is seen as its first child and its zone beside that, or it takes money the moment it opens under the pit.");
        }
    }

    private static void TrianglesAreFew(ObjectTree scene, LevelPlan plan, Inspection inspection)
    {
        // The scattered things are not in the scene, so they are taken from the plan, with a fixed
        // seed. Grouping by resource counts each model once: 200 things of 300 triangles need one
        // count and add 60,000.
        var scattered = plan.Scatter(new RandomSource(0)).GroupBy(item => item.Resource).SelectMany(alike =>
        {
            int triangles = ModelSource.Find(plan.Sources, alike.Key.Key)!.CountTriangles();
            return alike.Select(item => (item.Place, item.Radius, Triangles: triangles));
        });
        // Each object becomes a circle on the ground whose radius is half its bounds' diagonal:
        // bounds of 6 × 2 × 3 have a diagonal of 7, so a radius of 3.5. Mesh.Triangles holds three
        // indices per triangle.
        var things = scene.All<MeshRenderer>().Where(shown => shown.Mesh != null && ObjectTree.IsActive(shown))
            .Select(shown => (Place: new Vector2(shown.Bounds.Center.X, shown.Bounds.Center.Z), Radius: shown.Bounds.Size.Length() / 2, Triangles: shown.Mesh!.Triangles.Length / 3))
            .Concat(scattered).ToArray();
        var settings = plan.Sources.Tables.Find("quarn_settings", 1)!;
        // The camera distance is multiplied by the pit's largest scale, so the view is the one of
        // a fully grown pit.
        float farthest = settings.Float("camera_distance") * new PitLevels(plan.Sources.Tables).LargestScale;
        var view = new CameraView(plan.Area.Center, settings.Float("camera_vertical_angle"), farthest, CameraView.Upright);
        int all = things.Sum(thing => thing.Triangles), seen = things.Where(thing => view.Shows(thing.Place, thing.Radius)).Sum(thing => thing.Triangles);
        // Breaking either limit is enough. This is advice and not an error, unlike a missing
        // building.
        if (all > MostTriangles || seen > MostTrianglesInView)
            inspection.Advise($"The level has {all} triangles, {seen} of them in view at once; it should have at most {MostTriangles} and {MostTrianglesInView}. Take fewer things, or simpler models.");
    }

    /// <summary>
    /// The plan's places are two-dimensional: their Y is the scene's Z.
    /// </summary>
    private static Vector2 PlaceOf(Transform point) => new(point.Position.X, point.Position.Z);
}
