namespace Quarn.Engine;

/// <summary>Ticks a behaviour tree in each update. While disabled it pauses, and then resumes where it was; a tree that has ended is not restarted.</summary>
public sealed class BehaviourTree : Component
{
    [Stored] private TreeAsset? externalTree = null;
    private TreeRun? run;

    /// <summary>The tree to run, from which the component creates its own tasks and variables. Setting it aborts the tasks of the previous tree.</summary>
    public TreeAsset? ExternalTree
    {
        get => externalTree.OrNone();
        set
        {
            ThrowIfDestroyed();
            var earlier = run;
            (externalTree, run) = (value, null);
            earlier?.Abort();
            _ = Run;
        }
    }

    /// <summary>Inactive before the first tick.</summary>
    public TreeStatus Status => run?.Status ?? TreeStatus.Inactive;

    private TreeRun? Run => run ??= ExternalTree is { } asset ? new TreeRun(this, asset) : null;

    public SharedVariable? GetVariable(string name) => Run?.Variables.GetValueOrDefault(name);

    /// <summary>Copies the value into the variable of that name, which fields are bound to. If no field is bound to it, it is only stored.</summary>
    public void SetVariable(string name, SharedVariable value)
    {
        var variables = Run?.Variables ?? throw new InvalidOperationException($"{Description} has no tree that could hold \"{name}\". Set ExternalTree first.");
        if (!variables.TryGetValue(name, out var bound))
            variables[name] = bound = SharedVariable.Create(value.GetType());
        if (bound.ValueType != value.ValueType)
            throw new ArgumentException($"{Description}: \"{name}\" holds a {bound.ValueType.Name}, not a {value.ValueType.Name}.", nameof(value));
        bound.Boxed = value.Boxed;
    }

    protected internal override void Update() => Run?.Tick();
}
