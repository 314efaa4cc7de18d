/*
 * Times frames in which 50 behaviour trees run from one parsed asset. The tree nests repeaters, a
 * parallel and a sequence around Count, a task that does almost nothing, so the time goes mainly
 * to walking the tree. The host is given this assembly because the text names Count.
 */
namespace Quarn.Benchmarks.Motion;

/// <summary>A headless frame with 50 trees in the shape of an enemy's.</summary>
internal static class TreeMeasurement
{
    private const string Tree = """
        { "variables": { "count": 0 },
          "root": { "task": "Repeater", "children": [ { "task": "Parallel", "children": [
            { "task": "Count", "ticks": "$count", "endsEvery": 1000 },
            { "task": "Repeater", "children": [ { "task": "Sequence", "children": [
              { "task": "Count", "ticks": "$count", "endsEvery": 7 },
              { "task": "Count", "ticks": "$count", "endsEvery": 3 } ] } ] } ] } ] } }
        """;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(TreeMeasurement).Assembly] });
        var asset = TreeAsset.Read(Tree, "measured.tree");
        for (int i = 0; i < 50; i++)
            new SceneObject("Figure").AddComponent<BehaviourTree>().ExternalTree = asset;
        Timings.Measure("50 trees", 20000, () => host.Step());
        return 0;
    }

    private sealed class Count : TreeTask
    {
        [Stored] private SharedInt ticks = null!;
        [Stored] private int endsEvery = 1;

        /// <summary>
        /// Adds one before it tests: with endsEvery at 7, ticks going from 6 to 7 succeeds, and 8
        /// is running again. Zero would throw.
        /// </summary>
        protected override TreeStatus OnUpdate() => ++ticks.Value % endsEvery == 0 ? TreeStatus.Success : TreeStatus.Running;
    }
}
