namespace Quarn.Engine;

/// <summary>The states of another controller, with other clips in the place of its own. Without a source it has no states.</summary>
public sealed class OverrideController(AnimatorController? source) : AnimatorController(source?.Clips ?? [], source?.Layers ?? [])
{
    private readonly AnimationClip[] placeholders = [.. source?.Clips ?? []];

    /// <summary>By the name of the source's clip, which it gives until another is set, and again after none was. Unknown slots hold nothing.</summary>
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
