// A namespace of their own, since a sequence is also a tween.
namespace Quarn.Engine.Composites;

/// <summary>A task that runs others. Those still running end with it.</summary>
internal abstract class Composite : TreeTask
{
    public TreeTask[] Children { get; set; } = [];

    protected sealed override void OnEnd()
    {
        foreach (var child in Children)
            child.End();
    }
}

/// <summary>A composite with exactly one child.</summary>
internal abstract class Decorator : Composite
{
    protected sealed override TreeStatus OnUpdate() => Children[0].Tick() is var status and not TreeStatus.Running ? Answer(status) : TreeStatus.Running;

    protected abstract TreeStatus Answer(TreeStatus childEnd);
}

/// <summary>The base of sequence and selector: runs the children in order, within one tick, for as long as they end with the given status.</summary>
internal abstract class Series(TreeStatus goesOn) : Composite
{
    private int current;

    protected sealed override void OnStart() => current = 0;

    protected sealed override TreeStatus OnUpdate()
    {
        for (; current < Children.Length; current++)
        {
            var status = Children[current].Tick();
            if (status != goesOn)
                return status;
        }

        return goesOn;
    }
}

internal sealed class Sequence() : Series(TreeStatus.Success);

internal sealed class Selector() : Series(TreeStatus.Failure);

/// <summary>Ticks all children in each tick, in their order. Fails with the first failure, and succeeds when all have succeeded.</summary>
internal sealed class Parallel : Composite
{
    private bool[]? hasSucceeded;

    protected override void OnStart() => Array.Clear(hasSucceeded ??= new bool[Children.Length]);

    protected override TreeStatus OnUpdate()
    {
        var all = TreeStatus.Success;
        for (int i = 0; i < Children.Length; i++)
        {
            var status = hasSucceeded![i] ? TreeStatus.Success : Children[i].Tick();
            if (status == TreeStatus.Failure)
                return status;
            if (status == TreeStatus.Running)
                all = status;
            hasSucceeded[i] = status == TreeStatus.Success;
        }

        return all;
    }
}

/// <summary>Restarts its child in the tick after it has ended, whether it succeeded or failed.</summary>
internal sealed class Repeater : Decorator
{
    protected override TreeStatus Answer(TreeStatus childEnd) => TreeStatus.Running;
}

internal sealed class Inverter : Decorator
{
    protected override TreeStatus Answer(TreeStatus childEnd) => childEnd == TreeStatus.Success ? TreeStatus.Failure : TreeStatus.Success;
}

internal sealed class ReturnSuccess : Decorator
{
    protected override TreeStatus Answer(TreeStatus childEnd) => TreeStatus.Success;
}
