/*
 * Runs single behaviour tree tasks, written as JSON, on one enemy in a cleared level and checks
 * the outcome of the tree, where the enemy ends and how long it took. xUnit makes a new instance
 * for each case, so the constructor gives each a fresh playthrough, enemy and tree, and Dispose
 * ends it. Run swaps the tree under test in and enables it; the tests then step the game until a
 * result shows. Only the attack test enables the tree that the enemy was spawned with.
 */
using System.Numerics;
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Enemies;

/// <summary>Single tasks on a real enemy, which starts at [0, 0, 0].</summary>
public sealed class TaskTests : IDisposable
{
    /// <summary>
    /// Written as strings because JSON has no literal for infinity. The point after it is reached
    /// without walking: in the patrol 2, teleport, -9, -7 the enemy walks 1 second to 2, jumps to
    /// -9 and walks 1 second to -7, which makes the 2 seconds of that row.
    /// </summary>
    private const string Teleport = """["Infinity", "Infinity", "Infinity"]""";

    private readonly Playthrough game = AtStartOf(level: 1);
    private readonly EnemyMobModel enemy;
    private readonly BehaviourTree tree;

    public TaskTests()
    {
        game.ClearLevel();
        enemy = game.Spawn(Vector3.Zero, thinks: false);
        tree = enemy.Hierarchy.SceneObject.GetComponent<BehaviourTree>()!;
        game.Host.Step(2);
    }

    public void Dispose() => game.Dispose();

    /// <param name="seconds">How long the task takes, roughly, with an enemy whose size lets it walk 2 units a second.</param>
    [Theory]
    [InlineData("NavMeshMoveTask", "'offset': [4, 0, 0]", true, 4, 2)]
    [InlineData("NavMeshMoveTask", "'offset': [4, 0, 0], 'dontWait': true", true, 4, 0)]
    [InlineData("EnemyNavMeshMoveTask", "'offset': [4, 0, 0], 'dontWait': true", true, 4, 0)]
    [InlineData("NavMeshMoveWayPointTask", "'way': [[2, 0, 0], [4, 0, 0], [-2, 0, 0]], 'progress_': 5", true, -2, 1)]
    [InlineData("NavMeshMoveWayPointTask", "'way': [[2, 0, 0], [4, 0, 0], [-2, 0, 0]], 'progress_': -2", true, 4, 2)]
    [InlineData("NavMeshMoveWayPointTask", "'way': [[0.15, 0, 0]]", true, 0, 0)]
    [InlineData("NavMeshMoveWayPointTask", $"'way': [{Teleport}, [9, 0, 0]]", true, 9, 0)]
    [InlineData("NavMeshMoveWayPointTask", "'way': []", false, 0, 0)]
    [InlineData("NavMeshMoveWayPointTask", "'progress_': 0", false, 0, 0)]
    [InlineData("NavMeshPatrolTask", $"'way': [[2, 0, 0], {Teleport}, [-9, 0, 0], [-7, 0, 0]]", true, -7, 2)]
    [InlineData("NavMeshPatrolTask", $"'way': [[2, 0, 0], {Teleport}, {Teleport}]", true, 2, 1)]
    [InlineData("NavMeshPatrolTask", "'way': [[0, 0, 0], [4, 0, 0]]", true, 4, 2)]
    [InlineData("NavMeshPatrolTask", "'way': null", false, 0, 0)]
    [InlineData("SelectNextPoint", "'way': []", false, 0, 0)]
    [InlineData("TweenMove", "'agent': '$node', 'position': [6, 0, 0], 'speed': 2", true, 6, 3)]
    [InlineData("TweenMove", "'agent': '$node', 'position': [0.05, 0, 0]", true, 0, 0)]
    [InlineData("TweenMove", "'agent': '$node', 'position': [6, 0, 0]", false, 0, 0)]
    [InlineData("TweenMove", "'agent': '$node', 'speed': 2", false, 0, 0)]
    [InlineData("CrossFade", "'animator': '$self', 'stateName': 'idle', 'duration': 2", true, 0, 2)]
    [InlineData("CrossFade", "'animator': '$self', 'stateName': 'idle', 'duration': 2, 'wait': false", true, 0, 0)]
    [InlineData("CrossFade", "'animator': '$self', 'stateName': 'somersault'", false, 0, 0)]
    [InlineData("CrossFade", "'stateName': 'hit'", false, 0, 0)]
    public void ATaskEndsWhereAndWhenItShould(string task, string fields, bool succeeds, float endX, int seconds)
    {
        // The scale changes the walking speed, so Speed * (2 / Speed) gives 2 units a second and
        // the way to x = 4 takes 2 seconds.
        enemy.Transform!.LocalScale = new Vector3(2 / enemy.Agent!.Speed);
        var start = Time.Elapsed;
        // The rows expect progress_ to wrap around the way: with three points, 5 means index 2 (x
        // = -2, 1 second) and -2 means index 1 (x = 4, 2 seconds).
        Run($"{{ 'task': '{task}', {fields} }}");
        game.WaitUntil(() => tree.Status is TreeStatus.Success or TreeStatus.Failure);
        // Taking off 0.1 before rounding leaves room for the frames around the task: an expected 2
        // accepts about 1.6 to 2.6 seconds.
        Assert.Equal((succeeds, seconds), (tree.Status == TreeStatus.Success, (int)Math.Round(Time.Elapsed - start - 0.1)));

        // With 'dontWait' the task ends while the enemy still has 2 seconds to walk, so the place
        // is checked only after 3 more. In the other rows the wait shows that the enemy stays
        // where it is.
        game.Wait(3);
        // The tolerance is smaller than 0.15, so the row with a way point at 0.15 passes only if
        // the enemy doesn't walk onto it.
        Assert.Equal(endX, enemy.Transform.Position.X, 0.12f);
        Assert.Empty(GameRun.Errors());
    }

    /// <summary>
    /// The last point equals the first, so the enemy already stands at the end of the way when the
    /// Repeater starts the task again. The second round shows that it sets off anyway.
    /// </summary>
    [Fact]
    public void APatrolThatEndsOnItsFirstPointWalksItsWholeWayAgain()
    {
        Run("{ 'task': 'Repeater', 'children': [{ 'task': 'NavMeshPatrolTask', 'way': [[0, 0, 0], [3, 0, 0], [0, 0, 0]] }] }");
        for (var round = 0; round < 2; round++)
        {
            game.WaitUntil(() => enemy.Transform!.Position.X > 2.8f, seconds: 3);
            game.WaitUntil(() => enemy.Transform!.Position.X < 0.2f, seconds: 3);
        }
    }

    [Fact]
    public void ATweenDoesNotDragAGrabbedEnemyOutOfThePit()
    {
        // The pit lies on the way to 12, about a second from the start at speed 4. A tween that
        // kept its hold would carry the enemy past it.
        game.Pit.Transform.Position = new Vector3(4, 0, 0);
        Run("{ 'task': 'TweenMove', 'agent': '$node', 'position': [12, 0, 0], 'speed': 4 }");
        game.WaitUntil(() => !enemy.IsAlive, seconds: 4);
    }

    /// <summary>
    /// SelectNextPoint has no way and fails, which fails the Parallel and aborts the tween beside
    /// it. A tween left running would have brought the enemy to x = 8 after 2 seconds.
    /// </summary>
    [Fact]
    public void ATweenEndsWithItsAbortedTask()
    {
        Run("""
            { 'task': 'Parallel', 'children': [
              { 'task': 'TweenMove', 'agent': '$node', 'position': [12, 0, 0], 'speed': 4 }, { 'task': 'SelectNextPoint' }
            ] }
            """);
        game.Wait(2);
        Assert.Equal((TreeStatus.Failure, 0), (tree.Status, enemy.Transform!.Position.X));
    }

    [Fact]
    public void ACrossFadeThatTheAnimatorDropsFails()
    {
        enemy.MobViewController!.View!.Animator!.Controller = null;
        Run("{ 'task': 'CrossFade', 'animator': '$self', 'stateName': 'hit' }");
        game.Host.Step(3);
        Assert.Equal(TreeStatus.Failure, tree.Status);
    }

    [Fact]
    public void ATaskWithoutAnAgentWarnsOnce()
    {
        EngineObject.DestroyNow(enemy.Agent);
        // The Repeater starts the failing task again and again for a second, so a warning given on
        // each start would show up more than once.
        Run("{ 'task': 'Repeater', 'children': [{ 'task': 'NavMeshMoveTask', 'offset': [4, 0, 0] }] }");
        game.Wait(1);
        Assert.Single(GameRun.Lines(), line => line == "NavMeshAgent is null");
    }

    [Fact]
    public void TheFirstBlowFallsOneDelayAfterTheArrivalAndEachFurtherOneAfterAnother()
    {
        var blows = new List<double>();
        game.Base.OnHPChanged += (_, _) => blows.Add(Time.Elapsed);
        tree.Enabled = true;
        // HasPath is false before the walk as well as after it, so the test has to see it true
        // first.
        game.WaitUntil(() => enemy.Agent!.HasPath);
        game.WaitUntil(() => !enemy.Agent!.HasPath);
        var arrival = Time.Elapsed;
        game.WaitUntil(() => blows.Count == 3);

        Assert.All(blows.Index(), blow => Assert.Equal((blow.Index + 1) * enemy.AttackDelay, blow.Item - arrival, 0.1));
        Assert.Equal(3 * enemy.Damage, game.Base.MaxDurability - game.Base.CurrentDurability);
    }

    /// <param name="root">JSON with single quotes.</param>
    private void Run(string root)
    {
        // The quotes are replaced after the parts are joined, so no field may contain an
        // apostrophe. JSON can't name live objects: both variables are declared as null here and
        // filled below, where '$self' and '$node' find them.
        tree.ExternalTree = TreeAsset.Read($"{{ 'variables': {{ 'self': null, 'node': null }}, 'root': {root} }}".Replace('\'', '"'), "test");
        tree.SetVariable("self", new SharedSceneObject { Value = tree.SceneObject });
        tree.SetVariable("node", new SharedTransform { Value = tree.Transform });
        // Enabled last, so that the first task already finds its variables set.
        tree.Enabled = true;
    }
}
