/*
 * Checks how behaviour trees run, stop, share variables and report mistakes. Trees are read from
 * JSON whose tasks are the nested classes below, and these write their starts, updates and ends
 * into the shared variable "diary". Play steps the host, collects the diary after each frame and
 * joins the frames with bars, so one string shows the order of calls. Step follows a plan of
 * results, Stopper stops its own tree, and Unfit fails on reset.
 */
namespace Quarn.Engine.Tests.BehaviourTrees;

public sealed class TreeTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    // A step's plan has one letter for each update: Running, Success, Failure or Throw. The diary has + for a start and - for an end.
    [Theory]
    [InlineData("Sequence", "RS S F S", "+a a|a -a +b b -b +c c -c|", TreeStatus.Failure)]
    [InlineData("Selector", "F RS S", "+a a -a +b b|b -b|", TreeStatus.Success)]
    [InlineData("Parallel", "S RRS", "+a a -a +b b|b|b -b", TreeStatus.Success)]
    [InlineData("Parallel", "RR RF RR", "+a a +b b +c c|a b -b -a -c|", TreeStatus.Failure)]
    [InlineData("Repeater", "F", "+a a -a|+a a -a|+a a -a", TreeStatus.Running)]
    [InlineData("Inverter", "RS", "+a a|a -a|", TreeStatus.Failure)]
    [InlineData("ReturnSuccess", "F", "+a a -a||", TreeStatus.Success)]
    public void CompositesRunTheirChildrenInOrder(string composite, string plans, string diary, TreeStatus end)
    {
        var tree = Start(Composite(composite, plans));
        // In the first case a runs, then succeeds in the second frame, where b succeeds and c
        // fails; d never starts. The third frame is empty because the tree has ended. When
        // Parallel fails, c is ended without its second update.
        Assert.Equal(diary, Play(tree, 3));
        Assert.Equal(end, tree.Status);
    }

    [Fact]
    public void ATreeThatIsSwitchedOffGoesOnWhereItWasAndADestroyedOneCallsNothing()
    {
        var tree = Start(Composite("Sequence", "RS RR"));
        Assert.Equal("+a a", Play(tree, 1));
        tree.Enabled = false;
        Assert.Equal("", Play(tree, 1));
        tree.Enabled = true;
        // The plan "RS" goes on with its second letter and there is no second "+a", so switching
        // off neither ended nor restarted the task.
        Assert.Equal("a -a +b b", Play(tree, 1));

        // The variable is fetched beforehand, because it is read after its tree is destroyed. It
        // stays empty although b was still running, so OnEnd wasn't called.
        var diary = (SharedString)tree.GetVariable("diary")!;
        EngineObject.DestroyNow(tree.SceneObject);
        Assert.Equal("", diary.Value);
    }

    [Fact]
    public void TwoOwnersOfOneAssetShareNothing()
    {
        var asset = Composite("Sequence", "R");
        var (first, second) = (Start(asset), Start(asset));
        first.SetVariable("diary", new SharedString { Value = "old" });
        Assert.Equal("old +a a", Play(first, 1));
        // The one step inside Play moved both trees, but Play trims and clears only the diary of
        // the first. That is why the leading space is still here.
        Assert.Equal(" +a a", ((SharedString)second.GetVariable("diary")!).Value);
        // A variable keeps its type; a SharedInt can't take the place of a SharedString.
        Assert.Throws<ArgumentException>(() => first.SetVariable("diary", new SharedInt()));
    }

    [Fact]
    public void ATaskThatThrowsFailsAndIsReportedOnce()
    {
        // T is no known letter, so Step throws. That counts as a failure and the task is still
        // ended; the Repeater starts it again, and the second throw adds no line.
        Assert.Equal("+a a -a|+a a -a", Play(Start(Composite("Repeater", "T")), 2));
        Assert.Single(EngineConsole.RecentLines(), line => line.Kind == LogKind.Exception);
    }

    [Theory]
    [InlineData("pause", "+")]
    [InlineData("destroy", "+")]
    [InlineData("replace", "+ -")]
    public void ATaskThatStopsItsTreeAsItStartsGetsNoUpdate(string how, string diary)
    {
        // Had the update run, the diary would contain "update". Only replacing the tree ends the
        // started task; pausing and destroying leave it without an end.
        var tree = Start(TreeAsset.Read($$"""{ "variables": { "diary": "" }, "root": { "task": "Stopper", "how": "{{how}}", "diary": "$diary" } }""", "test.tree"));
        Assert.Equal(diary, Play(tree, 1));
    }

    [Fact]
    public void ATaskThatCannotBeResetFailsAndIsReportedOnce()
    {
        var tree = Start(TreeAsset.Read("""{ "root": { "task": "Sequence", "children": [ { "task": "Unfit" } ] } }""", "test.tree"));
        // Further steps after the failure must not report it again.
        host.Step(3);
        Assert.Equal(TreeStatus.Failure, tree.Status);
        Assert.Single(EngineConsole.RecentLines(), line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void TwoDollarSignsAreOne()
    {
        // A single dollar sign binds a field to a variable, so a text that really begins with one
        // has to double it.
        var tree = Start(TreeAsset.Read("""{ "variables": { "diary": "" }, "root": { "task": "Step", "name": "$$a", "plan": "R", "diary": "$diary" } }""", "test.tree"));
        Assert.Equal("+$a $a", Play(tree, 1));
    }

    [Theory]
    [InlineData("""{ "task": "System.IO.FileInfo" }""", "there is no task")]
    [InlineData("""{ "task": "Step", "speed": 1 }""", "speed: Step has no such field")]
    [InlineData("""{ "task": "Step", "plan": 1 }""", "plan: expected")]
    [InlineData("""{ "task": "Step", "diary": "$other" }""", "there is no variable \"other\"")]
    [InlineData("""{ "task": "Step", "plan": "$diary" }""", "cannot be bound")]
    [InlineData("""{ "task": "Step", "diary": "$diary", "updates": "$diary" }""", "SharedString elsewhere")]
    [InlineData("""{ "task": "Inverter" }""", "takes one child")]
    public void AMistakeIsNamedWithFileAndPlace(string child, string problem)
    {
        // Two dollar signs before the raw string make single braces plain JSON and double braces
        // the places for inserted values.
        string json = $$"""{ "variables": { "diary": "" }, "root": { "task": "Sequence", "children": [ {{child}} ] } }""";
        // A mistake gives null and one error line instead of an exception. The line begins with
        // the file and the path to the task, here the first child of the root.
        Assert.Null(new TreeAsset.Loader().Finish((json, "test.tree")));
        string line = Assert.Single(EngineConsole.RecentLines(), line => line.Kind == LogKind.Error).Text;
        Assert.StartsWith("test.tree, root.children[0]", line);
        Assert.Contains(problem, line);
    }

    private static TreeAsset Composite(string task, string plans)
    {
        // Children are named a, b, c in the order of their plans: "RS S" gives a the plan "RS" and
        // b the plan "S".
        var children = plans.Split(' ').Select((plan, i) => $$"""{ "task": "Step", "name": "{{(char)('a' + i)}}", "plan": "{{plan}}", "diary": "$diary" }""");
        return TreeAsset.Read($$"""{ "variables": { "diary": "" }, "root": { "task": "{{task}}", "children": [ {{string.Join(',', children)}} ] } }""", "test.tree");
    }

    /// <summary>
    /// Each call makes its own scene object, so trees started from one asset have separate owners.
    /// </summary>
    private static BehaviourTree Start(TreeAsset asset) => new SceneObject("figure").AddComponent<BehaviourTree>(tree => tree.ExternalTree = asset);

    private string Play(BehaviourTree tree, int frames)
    {
        // Fetched once before the first step, since a task may destroy or replace the tree while
        // it runs.
        var diary = (SharedString)tree.GetVariable("diary")!;
        var ticks = new List<string>();
        for (int i = 0; i < frames; i++)
        {
            host.Step();
            // Entries begin with a space, so " +a a" becomes "+a a". Clearing the value afterwards
            // keeps the frames apart, and a frame without calls stays an empty piece between bars.
            ticks.Add(diary.Value!.Trim());
            diary.Value = "";
        }

        return string.Join('|', ticks);
    }

    private sealed class Unfit : TreeTask
    {
        protected override void OnReset() => throw new InvalidOperationException("planned");
    }

    private sealed class Stopper : TreeTask
    {
        [Stored] private string how = "";
        [Stored] private SharedString diary = null!;

        protected override void OnStart()
        {
            // Written before the tree is stopped, so that the start is on record whatever happens
            // next.
            diary.Value += " +";
            var tree = SceneObject.GetComponent<BehaviourTree>()!;
            if (how == "pause")
                tree.Enabled = false;
            else if (how == "destroy")
                EngineObject.DestroyNow(SceneObject);
            else
                tree.ExternalTree = null;
        }

        protected override TreeStatus OnUpdate()
        {
            diary.Value += " update";
            return TreeStatus.Running;
        }

        protected override void OnEnd() => diary.Value += " -";
    }

    private sealed class Step : TreeTask
    {
        [Stored] private string name = "";
        [Stored] private string plan = "";
        [Stored] private SharedString diary = null!;
        /// <summary>
        /// The JSON of most trees here leaves this field out, and OnUpdate uses it without a check,
        /// so the tree has to supply a value for an unbound shared field.
        /// </summary>
        [Stored] private SharedInt updates = null!;

        protected override void OnStart() => diary.Value += $" +{name}";

        protected override TreeStatus OnUpdate()
        {
            // The entry comes before the result is chosen, so an update that throws is seen in the
            // diary too.
            diary.Value += $" {name}";
            // The count goes up with each update and wraps around the plan: "RS" gives Running,
            // Success, Running and so on.
            return plan[updates.Value++ % plan.Length] switch
            {
                'R' => TreeStatus.Running,
                'S' => TreeStatus.Success,
                'F' => TreeStatus.Failure,
                _ => throw new InvalidOperationException("planned"),
            };
        }

        protected override void OnEnd() => diary.Value += $" -{name}";
    }
}
