namespace Quarn.Engine;

/// <summary>The states of another controller, with other clips in the place of its own. Without a source it has no states.</summary>
public sealed class OverrideController(AnimatorController? source) : AnimatorController(source?.Clips ?? [], source?.Layers ?? [])
{
    private readonly AnimationClip[] placeholders = [.. source?.Clips ?? []];

    /// <summary>
    /// The clip in a slot, which is named after the source's clip. That clip is the default, and assigning null restores it. Null for an unknown
    /// slot.
    /// </summary>
    public AnimationClip? this[string slot]
    {
        get => Find(slot) is >= 0 and int place ? ClipSlots[place] : null;
        set
        {
            if (Find(slot) is >= 0 and int place)
                ClipSlots[place] = value ?? placeholders[place];
        }
    }

    private int Find(string slot)
    {
        for (int i = 0; i < placeholders.Length; i++)
        {
            if (placeholders[i].Name == slot)
                return i;
        }

        return -1;
    }
}
