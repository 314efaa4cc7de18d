/*
 * Creates the live variables and tasks of one owner, then drives them from the root. Variables
 * come first, because Make looks them up for the bindings. Tick goes on until the root succeeds or
 * fails, and that status then stays.
 */
using Quarn.Engine.Composites;

namespace Quarn.Engine;

/// <summary>A running instance of a behaviour tree: the tasks and variables that one owner has created from the definition.</summary>
internal sealed class TreeRun
{
    private readonly TreeTask root;
    private bool isAborted;

    public TreeRun(BehaviourTree owner, TreeAsset asset)
    {
        Owner = owner;
        foreach (var (name, variable) in asset.Variables)
            Variables[name] = (SharedVariable)variable.Make()!;
        root = Make(asset.Root);
    }

    public BehaviourTree Owner { get; }

    public Dictionary<string, SharedVariable> Variables { get; } = [];

    public TreeStatus Status { get; private set; }

    public bool IsPaused => isAborted || !Owner.IsRunning;

    public void Tick()
    {
        if (Status is TreeStatus.Inactive or TreeStatus.Running)
            Status = root.Tick();
    }

    public void Abort()
    {
        // Set before End, so that tasks already count as paused while OnEnd runs. Nothing clears
        // it: a later Tick calls no task code.
        isAborted = true;
        root.End();
    }

    private TreeTask Make(TreeNode node)
    {
        var task = (TreeTask)Activator.CreateInstance(node.Task, nonPublic: true)!;
        // Join runs OnReset, so it must precede the literals, which would otherwise be
        // overwritten.
        task.Join(this);
        foreach (var (field, value) in node.Literals)
            field.Set(task, value.Make());
        foreach (var (field, variable) in node.Bindings)
            field.Set(task, Variables[variable]);
        // Comes last, to fill only what defaults, literals and bindings have left null.
        foreach (var field in StoredType.Of(node.Task).Fields)
        {
            if (field.Type.IsSubclassOf(typeof(SharedVariable)) && field.Get(task) == null)
                field.Set(task, SharedVariable.Create(field.Type));
        }

        if (task is Composite parent)
            parent.Children = [.. node.Children.Select(Make)];
        return task;
    }
}
