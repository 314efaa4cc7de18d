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

    /// <summary>A building of the level, and the ground meshes under it.</summary>
    internal sealed record Building(BuildingComponent Component, List<MeshRenderer> Grounds);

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

    /// <summary>Adds a building to the scene. Returns null if its kind is unknown or one of its models is invalid.</summary>
    public static Building? Add(Level level, string name, BuildingPlace place, List<SceneObject> scene)
    {
        if (level.Sources.Tables.Find("quarn_buildings", place.Kind) is not { } kind)
            return null;
        var target = new SceneObject($"{level.Name} {name}");
        target.Transform.LocalPosition = Level.OnGround(place.Place);
        scene.Add(target);

        var grounds = new List<MeshRenderer>();
        bool isWall = place.IsWall(level.Sources.Tables);
        Vector3[] pieces = Array.ConvertAll(place.Pieces(level.Sources.Tables, level.Source.Base), piece => Level.OnGround(piece));
        var foundation = new SceneObject("Foundation", target.Transform);
        foreach (var piece in pieces)
            grounds.Add(level.AddFlat("Rings", foundation.Transform, piece + new Vector3(0, PlotParts.DiscHeight, 0), level.Bundle.Get(isWall ? "piece rings" : "rings", () => MarkShapes.Foundation(isWall ? 0.9f : 1.1f))));

        var component = isWall ? target.AddComponent<ComplexBuildingComponent>() : target.AddComponent<BuildingComponent>();
        component.ObjectsToDeactivate = [foundation];
        component.EntryId = kind.Id;
        (component.IsStartingBuilding, component.IsComplex) = (place.Stands, isWall);
        component.IsLightningTower = ModelSource.IsLightningTower(level.Sources, place.Kind);

        float height = 0;
        var grades = new List<BuildingGradeObjects>();
        var heads = new List<Transform>();
        var modelsOfPieces = Array.ConvertAll(pieces, _ => new List<SceneObject?>());
        for (int grade = 1; grade <= place.Grades(level.Sources.Tables).Count(); grade++)
        {
            var shown = new SceneObject($"Grade {grade}", target.Transform);
            var plates = new List<SceneObject>();
            foreach (var (index, piece) in pieces.Index())
            {
                var model = level.Models.BuildInPlates(ModelSource.OfGrade(place.Kind, grade), shown.Transform, plates);
                height = MakeSolid(level, model, piece);
                modelsOfPieces[index].Add(model);
            }

            if (shown.Transform.ChildCount > 0 && shown.Transform.GetChild(0).Find("head") is { } head)
                heads.Add(AddAim(head, shown.Transform));
            shown.SetActive(grade == 1 && place.Stands);
            grades.Add(new BuildingGradeObjects
            {
                ObjectsToActivate = [shown],
                AnimatedObjects = [.. plates.OrderBy(plate => plate.Transform.Position.Y)],
                ShotPoint = new Vector3(0, height - ShotDepth, 0),
                BarPoint = HealthBar.Above(height),
            });
        }

        foundation.SetActive(!place.Stands);
        component.GradesObjects = [.. grades];
        component.Heads = [.. heads];
        component.HitPoint = Level.AddPoint("Hit point", target.Transform, new Vector3(0, height / 2, 0));
        component.ProjectileSpawnPoint = Level.AddPoint("Shot point", target.Transform, new Vector3(0, height, 0));
        component.LocationProgressIndicator = HealthBar.Add(target, height);
        if (component is ComplexBuildingComponent wall)
            wall.Segments = [.. pieces.Zip(modelsOfPieces, (piece, models) => AddSegment(target, piece, height, models))];
        else
            AddPile(target, modelsOfPieces[0]);
        return new Building(component, grounds);
    }

    /// <summary>Adds the node that the game aims at the enemy. The head copies only its yaw.</summary>
    private static Transform AddAim(Transform head, Transform grade)
    {
        var aim = Level.AddPoint("Aim", grade, head.LocalPosition);
        head.SceneObject.AddComponent<TurretHead>().aim = aim;
        return aim;
    }

    private static BuildingSegmentComponent AddSegment(SceneObject wall, Vector3 place, float height, List<SceneObject?> models)
    {
        var segment = new SceneObject("Segment", wall.Transform);
        segment.Transform.LocalPosition = place;
        AddPile(segment, models);
        return segment.AddComponent<BuildingSegmentComponent>(piece =>
            piece.HitPoint = Level.AddPoint("Hit point", segment.Transform, new Vector3(0, height / 2, 0)));
    }

    /// <summary>Makes hits on the target shake the plates of its models, of which it has one for each grade.</summary>
    private static void AddPile(SceneObject target, List<SceneObject?> models) => target.AddComponent<PlatePile>(pile =>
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
