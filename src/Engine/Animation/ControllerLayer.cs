namespace Quarn.Engine;

/// <summary>States of which one plays at a time. The first one plays until another is asked for.</summary>
public sealed record ControllerLayer(params ControllerState[] States)
{
    /// <summary>With which an animator begins. The first layer always counts in full.</summary>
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

/// <summary>Plays one clip, or the two between whose points the value of a parameter lies.</summary>
/// <param name="Points">In rising order.</param>
public sealed record ControllerState(string Name, string Parameter, params BlendPoint[] Points)
{
    public ControllerState(string name, int clip) : this(name, "", new BlendPoint(clip, 0))
    {
    }

    internal int ParameterId { get; } = Animator.Hash(Parameter);
}

/// <param name="Clip">Its place among the controller's clips.</param>
/// <param name="Optional">Falls out while the next point holds the same clip.</param>
public readonly record struct BlendPoint(int Clip, float At, bool Optional = false);

/// <summary>Leads from any state to another when the trigger is set.</summary>
public sealed record TriggerTransition(string Trigger, string State, float Seconds)
{
    internal int TriggerId { get; } = Animator.Hash(Trigger);
}
