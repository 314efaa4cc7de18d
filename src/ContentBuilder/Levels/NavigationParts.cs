/*
 * Bakes the mesh that enemies walk on and tests the level's design against it. The scene is read
 * first: solid cylinders of the player's base and of buildings, and the ground's posts, become
 * circles that are baked together with the floor's outline. The result goes into the bundle and
 * onto a new root object. The checks then ask that same mesh how near an agent comes to a place,
 * first for the waves and their way points, then for each target from the enemy points. What fails
 * is reported against the table row or source file that has to change.
 */
using System.Numerics;
using Quarn.ContentBuilder.Behaviours;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Bakes the navigation mesh from the finished scene, and checks that enemies can reach their targets.</summary>
internal static class NavigationParts
{
    /// <summary>
    /// The bake, the floor test and the reach test share this radius, so they agree on where an
    /// agent fits.
    /// </summary>
    public const float AgentRadius = 0.4f;

    /// <summary>Half a cell's diagonal: the mesh may end this much farther from a building than the agent's radius asks.</summary>
    public const float CellSlack = 0.18f;

    /// <summary>
    /// Limits each corner's distance from the origin, not the sides: a corner at (800, 700) is
    /// about 1063 away and fails.
    /// </summary>
    private const float FarthestPlace = 1000;
    private const int PointsOnSpawnCircle = 32;

    /// <summary>Whether the level's rectangle can be built on. Reports one that cannot: a typo in its size would make the build run for hours.</summary>
    public static bool HasRoom(Level level)
    {
        // The size is tested first, so no outline is made for an empty or negative rectangle.
        if (level.Area is { Width: > 0, Height: > 0 } && Array.TrueForAll(GroundShapes.Outline(level.Area), corner => corner.Length() < FarthestPlace))
            return true;
        level.Row.Error($"the rectangle has to have a size and lie less than {FarthestPlace} from the origin. Change its size_… columns.");
        return false;
    }

    /// <summary>
    /// The base, the buildings and the posts must already be in the scene, because the obstacles
    /// are read from it.
    /// </summary>
    public static void Add(Level level, List<SceneObject> scene)
    {
        // Grades that are not built yet count, too: the mesh is the same all through the level.
        var targets = scene.Where(root => root.GetComponent<PlayerBase>() != null || root.GetComponent<QuarnBuildingModule.BuildingComponent>() != null)
            .Select(root => (root.Name, Circles: CirclesOf(root))).ToArray();
        // Posts block the way like targets do, but no way to them is checked.
        var data = NavMeshData.Bake(GroundShapes.Outline(level.Area), [.. targets.SelectMany(target => target.Circles), .. Posts(scene)], AgentRadius);
        level.Bundle.Add(level.Name, data);
        scene.Add(new SceneObject("Navigation").AddComponent<NavMeshSurface>(surface => surface.Data = data).SceneObject);

        CheckWaves(level, data);
        foreach (var (name, circles) in targets)
            CheckWaysTo(level, data, name, circles);
    }

    /// <summary>Whether an agent fits on the floor at this point. Points outside it are already reported by the level's rules.</summary>
    public static bool IsOnFloor(Rect area, Vector2 point) => GroundShapes.DepthInside(GroundShapes.Outline(area), point) >= AgentRadius;

    private static NavCircle[] CirclesOf(SceneObject target)
    {
        var solids = new List<CylinderCollider>();
        // Inactive children are included, which brings in the grades that are not built yet.
        // Triggers are dropped below, and a target without solid cylinders gives an empty array,
        // which CheckWaysTo skips.
        target.GetComponentsInChildren(solids, includeInactive: true);
        return [.. solids.Where(solid => !solid.IsTrigger).Select(solid => new NavCircle(Flat(solid.Transform.Position), solid.Radius))];
    }

    private static IEnumerable<NavCircle> Posts(List<SceneObject> scene)
    {
        var posts = new List<MeshRenderer>();
        // Takes the first root that has a child of this name. Without one the list stays empty,
        // and the mesh is baked without posts.
        scene.Select(root => root.Transform.Find(GroundParts.PostsName)).FirstOrDefault(found => found != null)?.SceneObject.GetComponentsInChildren(posts, includeInactive: true);
        // A post counts as round, with half its width along X as the radius.
        return posts.Select(post => new NavCircle(Flat(post.Bounds.Center), post.Bounds.Size.X / 2));
    }

    private static void CheckWaves(Level level, NavMeshData data)
    {
        foreach (var wave in level.Sources.Tables.Rows("quarn_enemy_spawner_settings", "level", level.Row))
        {
            var (number, radius) = (wave.Int("spawner_number"), wave.Float("spawn_radius"));
            // The range is tested before the point is read, so a wrong number cannot index past
            // the array. From a point off the floor, each check below would only repeat that
            // problem.
            if (number < 0 || number >= level.Source.EnemyPoints.Length || !IsOnFloor(level.Area, level.Source.EnemyPoints[number]))
                continue;
            var point = level.Source.EnemyPoints[number];
            // Samples the circle's edge, not its inside. An agent from the enemy point must come
            // within 0.18 of each sample.
            if (!PlateMesh.Polygon(PointsOnSpawnCircle, radius).All(offset => data.ClosestApproach(Level.OnGround(point), Level.OnGround(point + offset)) <= CellSlack))
                wave.Error($"spawn_radius is {radius}, so enemies may appear where they cannot walk, around enemy point {number}. Lower it, or move the point in {level.File}.");
            CheckWayPoints(level, data, wave, Level.OnGround(point));
        }
    }

    private static void CheckWayPoints(Level level, NavMeshData data, SourceRow wave, Vector3 gate)
    {
        // A mob without a tree has no way points to check.
        if (TreeSource.Of(level.Sources, wave.Link("mob")) is not { } tree)
            return;
        foreach (var task in tree.Tasks<NavMeshPatrolTask>().Concat(tree.Tasks<NavMeshMoveWayPointTask>()))
        {
            // The height must be exactly 0: [3, 0.1, 4] is reported even if the floor below it can
            // be reached. A tree that several waves use is checked for each, since each starts
            // from its own gate.
            foreach (var point in task.Points(nameof(NavMeshPatrolTask.way)).Where(point => !(point.Y == 0 && data.ClosestApproach(gate, point) <= CellSlack)))
            {
                level.Sources.Problems.Add(tree.File, task.Line,
                    $"The way point [{point.X}, {point.Y}, {point.Z}] cannot be reached in {level.Row}, which spawns {wave["mob"]}. Write [x, 0, z], on the floor and clear of buildings, or give that level a tree of its own.");
            }
        }
    }

    private static void CheckWaysTo(Level level, NavMeshData data, string name, NavCircle[] target)
    {
        for (int number = 0; number < level.Source.EnemyPoints.Length && target.Length > 0; number++)
        {
            if (!IsOnFloor(level.Area, level.Source.EnemyPoints[number]))
                continue;

            var start = Level.OnGround(level.Source.EnemyPoints[number]);
            // A target's centre lies inside its own hole in the mesh, so the agent only has to
            // reach its edge: for a radius of 1, within 1 + 0.4 + 0.18 = 1.58. One reachable piece
            // is enough.
            if (!Array.Exists(target, piece => data.ClosestApproach(start, Level.OnGround(piece.Center)) <= piece.Radius + AgentRadius + CellSlack))
            {
                level.Sources.Problems.Add(level.File, level.Sources.LineOf(level.File, "enemyPoints", number),
                    $"There is no way from enemy point {number} to \"{name}\". Move the point away from what stands there, and leave gaps wider than {2 * (AgentRadius + CellSlack):0.0} between buildings.");
            }
        }
    }

    /// <summary>
    /// The result's Y holds the scene's Z, as in the level's other ground points.
    /// </summary>
    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
