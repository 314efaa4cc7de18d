namespace Quarn.Engine;

/// <summary>An animation layer: states of which one plays at a time. The first one plays until another is asked for.</summary>
public sealed record ControllerLayer(params ControllerState[] States)
{
    /// <summary>The blend weight with which an animator starts. The first layer always has weight 1.</summary>
    public float Weight { get; init; } = 1;

    public TriggerTransition[] Transitions { get; init; } = [];

    internal ControllerState? Find(string name)
    {
        foreach (ControllerState state in States)
        {
            if (state.Name == name)
                return state;
        }

        return null;
    }
}

/// <summary>An animation state. It plays one clip, or blends the two between whose points the value of a parameter lies.</summary>
/// <param name="Points">In rising order.</param>
public sealed record ControllerState(string Name, string Parameter, params BlendPoint[] Points)
{
    public ControllerState(string name, int clip) : this(name, "", new BlendPoint(clip, 0))
    {
    }

    internal int ParameterId { get; } = Animator.Hash(Parameter);
}

/// <summary>A clip's position on the parameter axis of a blend.</summary>
/// <param name="Clip">Its index among the controller's clips.</param>
/// <param name="Optional">The point is skipped while the next one holds the same clip.</param>
public readonly record struct BlendPoint(int Clip, float At, bool Optional = false);

/// <summary>A transition from any state to the named one, taken when the trigger is set.</summary>
public sealed record TriggerTransition(string Trigger, string State, float Seconds)
{
    internal int TriggerId { get; } = Animator.Hash(Trigger);
}
