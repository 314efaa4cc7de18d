using System.Numerics;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Shapes;
using QuarnBuildingModule;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds the structures that enemies attack: the base, turrets and walls.</summary>
internal static class BuildingParts
{
    /// <summary>How far below the top shots start: inside the head, so that they leave through its front.</summary>
    private const float ShotDepth = 0.2f;

    /// <summary>A building of the level, and the ground that each of its pieces needs.</summary>
    internal sealed record Building(BuildingComponent Component, MeshRenderer[] Grounds);

    /// <param name="Models">One for each piece of the building; null for an invalid one.</param>
    /// <param name="Aim">The node that the game aims at the enemy; null without a head.</param>
    private sealed record Grade(BuildingGradeObjects Objects, SceneObject?[] Models, Transform? Aim, float Height);

    public static PlayerBase AddBase(Level level, List<SceneObject> scene, List<MeshRenderer> excluded)
    {
        var target = new SceneObject("Base");
        target.Transform.LocalPosition = Level.OnGround(level.Source.Base);
        scene.Add(target);
        var plates = new List<SceneObject>();
        var model = level.Models.BuildInPlates("base", target.Transform, plates);
        float height = MakeSolid(level, model, default);
        excluded.AddRange(plates.Take(1).Select(lowest => lowest.GetComponent<MeshRenderer>()!));
        AddPile(target, [model]);

        // When it turns see-through, the upper plates are drawn first and hide the lower ones, so that the layers don't add up.
        foreach (var (index, plate) in plates.Index())
            plate.GetComponent<MeshRenderer>()!.SortingOrder = -index;
        return target.AddComponent<PlayerBase>(component =>
        {
            component._hitPoint = Level.AddPoint("Hit point", target.Transform, new Vector3(0, height / 2, 0));
            component._releasePoint = Level.AddPoint("Release point", target.Transform, new Vector3(0, height, 0));
            component._progressIndicator = HealthBar.Add(target, height);
        });
    }

    /// <summary>Adds a building to the scene. Returns null if its kind is unknown.</summary>
    public static Building? Add(Level level, string name, BuildingPlace place, List<SceneObject> scene)
    {
        var tables = level.Sources.Tables;
        if (tables.Find("quarn_buildings", place.Kind) is not { } kind)
            return null;
        var target = new SceneObject($"{level.Name} {name}");
        target.Transform.LocalPosition = Level.OnGround(place.Place);
        scene.Add(target);

        bool isWall = place.IsWall(tables);
        Vector3[] pieces = Array.ConvertAll(place.Pieces(tables, level.Source.Base), piece => Level.OnGround(piece));
        var foundation = new SceneObject("Foundation", target.Transform);
        var rings = level.Bundle.Get(isWall ? "piece rings" : "rings", () => MarkShapes.Foundation(isWall ? 0.9f : 1.1f));
        foreach (var piece in pieces)
            level.AddFlat("Rings", foundation.Transform, piece + new Vector3(0, PlotParts.DiscHeight, 0), rings);
        foundation.SetActive(!place.Stands);

        Grade[] grades = [.. Enumerable.Range(1, place.Grades(tables).Count()).Select(number => AddGrade(level, target, place, number, pieces))];
        float height = grades.LastOrDefault()?.Height ?? 0;

        var component = isWall ? target.AddComponent<ComplexBuildingComponent>() : target.AddComponent<BuildingComponent>();
        component.EntryId = kind.Id;
        (component.IsStartingBuilding, component.IsComplex) = (place.Stands, isWall);
        component.IsLightningTower = ModelSource.IsLightningTower(level.Sources, place.Kind);
        component.ObjectsToDeactivate = [foundation];
        component.GradesObjects = Array.ConvertAll(grades, grade => grade.Objects);
        component.Heads = [.. grades.Select(grade => grade.Aim).OfType<Transform>()];
        component.HitPoint = Level.AddPoint("Hit point", target.Transform, new Vector3(0, height / 2, 0));
        component.ProjectileSpawnPoint = Level.AddPoint("Shot point", target.Transform, new Vector3(0, height, 0));
        component.LocationProgressIndicator = HealthBar.Add(target, height);
        if (component is ComplexBuildingComponent wall)
            wall.Segments = [.. pieces.Select((piece, index) => AddSegment(target, piece, height, grades.Select(grade => grade.Models[index])))];
        else
            AddPile(target, grades.Select(grade => grade.Models[0]));
        return new Building(component, AddGrounds(level, target, place, pieces));
    }

    /// <summary>Adds discs as wide as the widest grade, which is wider than the foundation. They are never shown: scattered things keep clear of them.</summary>
    private static MeshRenderer[] AddGrounds(Level level, SceneObject building, BuildingPlace place, Vector3[] pieces)
    {
        var grounds = new SceneObject("Grounds", building.Transform);
        grounds.SetActive(false);
        var disc = level.Bundle.Get("ground " + place.Kind, () => MarkShapes.Foundation(place.Radius(level.Sources)));
        return Array.ConvertAll(pieces, piece => level.AddFlat("Ground", grounds.Transform, piece, disc));
    }

    /// <summary>Adds the models of one grade. Only the first is shown, and only if the building stands from the start.</summary>
    private static Grade AddGrade(Level level, SceneObject building, BuildingPlace place, int number, Vector3[] pieces)
    {
        var shown = new SceneObject($"Grade {number}", building.Transform);
        var plates = new List<SceneObject>();
        var models = Array.ConvertAll(pieces, _ => level.Models.BuildInPlates(ModelSource.OfGrade(place.Kind, number), shown.Transform, plates));
        float height = 0;
        foreach (var (model, piece) in models.Zip(pieces))
            height = MakeSolid(level, model, piece);
        var aim = models[0]?.Transform.Find("head") is { } head ? AddAim(head, shown.Transform) : null;
        shown.SetActive(number == 1 && place.Stands);
        var objects = new BuildingGradeObjects
        {
            ObjectsToActivate = [shown],
            AnimatedObjects = [.. plates.OrderBy(plate => plate.Transform.Position.Y)],
            ShotPoint = new Vector3(0, height - ShotDepth, 0),
            BarPoint = HealthBar.Above(height),
        };
        return new Grade(objects, models, aim, height);
    }

    /// <summary>Adds the node that the game aims at the enemy. The head copies only its yaw.</summary>
    private static Transform AddAim(Transform head, Transform grade)
    {
        var aim = Level.AddPoint("Aim", grade, head.LocalPosition);
        head.SceneObject.AddComponent<TurretHead>().aim = aim;
        return aim;
    }

    private static BuildingSegmentComponent AddSegment(SceneObject wall, Vector3 place, float height, IEnumerable<SceneObject?> models)
    {
        var segment = new SceneObject("Segment", wall.Transform);
        segment.Transform.LocalPosition = place;
        AddPile(segment, models);
        return segment.AddComponent<BuildingSegmentComponent>(piece =>
            piece.HitPoint = Level.AddPoint("Hit point", segment.Transform, new Vector3(0, height / 2, 0)));
    }

    /// <summary>Makes hits on the target shake the plates of its models, of which it has one for each grade.</summary>
    private static void AddPile(SceneObject target, IEnumerable<SceneObject?> models) => target.AddComponent<PlatePile>(pile =>
    {
        var built = models.OfType<SceneObject>().Select(model => model.Transform).ToArray();
        pile.plates = [.. built.SelectMany(model => Enumerable.Range(0, model.ChildCount).Select(model.GetChild)).Where(part => part.Name != ModelBuilder.StalkName)];
        pile.radius = built.FirstOrDefault()?.SceneObject.GetComponent<CylinderCollider>()?.Radius ?? 0;
    });

    /// <summary>Positions a model, gives it a collider, and returns its height.</summary>
    private static float MakeSolid(Level level, SceneObject? built, Vector3 position)
    {
        if (built == null || level.Models.Find(built.Name) is not { } model)
            return 0;
        built.Transform.LocalPosition = position;
        float height = Plate.Of(model).Max(plate => plate.Top);
        var solid = built.AddComponent<CylinderCollider>();
        (solid.Radius, solid.Height, solid.Center) = (model.Piles[0].Radii.Max(), height, new Vector3(0, height / 2, 0));
        return height;
    }
}
