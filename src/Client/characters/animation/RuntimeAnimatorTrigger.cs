/*
 * Applies three configured lists to the Animator that Start found on the same object, once per
 * frame and in the order triggers, floats, states. Triggers and states give up their one-shot flag
 * through TakeOnce when they are applied. Without an animator Update returns first, so those flags
 * stay pending.
 */
namespace AnimationsModule;

/// <summary>Drives its object's animator with triggers, floats and states that are set in a scene or template.</summary>
public sealed class RuntimeAnimatorTrigger : Component
{
    [Stored] public RuntimeAnimatorTriggerEntry[]? triggers;
    [Stored] public RuntimeAnimatorFloatEntry[]? floats;
    [Stored] public RuntimeAnimatorTriggerEntry[]? states;

    private Animator? animator;

    protected override void Start() => animator = SceneObject.GetComponent<Animator>();

    protected override void Update()
    {
        if (!animator.Exists())
            return;
        foreach (var trigger in triggers ?? [])
        {
            // TakeOnce stands first so that the one-shot flag is used up even while set is true;
            // behind the || it would be skipped and fire once more after set is cleared.
            if (trigger.TakeOnce() || trigger.set)
                animator.SetTrigger(trigger.name);
        }

        foreach (var entry in floats ?? [])
        {
            if (!string.IsNullOrEmpty(entry.name))
                animator.SetFloat(entry.name, entry.value);
        }

        foreach (var state in states ?? [])
        {
            if (state.TakeOnce())
                animator.Play(state.name);
        }
    }
}

public sealed class RuntimeAnimatorTriggerEntry
{
    [Stored] public string name = "";

    /// <summary>Sets the trigger in every frame. Ignored for states.</summary>
    [Stored] public bool set;
    [Stored] public bool setOnce;

    internal bool TakeOnce()
    {
        var wasSet = setOnce;
        setOnce = false;
        return wasSet;
    }
}

public sealed class RuntimeAnimatorFloatEntry
{
    [Stored] public string name = "";
    [Stored] public float value;
}
