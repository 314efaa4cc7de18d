using System.Diagnostics.CodeAnalysis;

namespace AnimationsModule;

/// <summary>Makes the clips of downloaded bundles playable, by putting them into the slots of a built-in controller.</summary>
public sealed class AnimatorOverrideStatesController : AnimatorStatesController
{
    /// <summary>The clip sets, one per animation bundle. Later ones are searched first.</summary>
    public readonly List<AnimatorLayerHolder> holders = [];

    private readonly OverridableClip[] clips_;
    private readonly OverrideController overrideController_;
    private int clipAge_;

    public AnimatorOverrideStatesController(Context context, AnimatorControllerType type) : base(context)
    {
        hasWalk_ = BaseControllerNames.HasWalk(type);
        clips_ = [.. Enumerable.Range(0, BaseControllerNames.CountSlots(type)).Select(number => new OverridableClip(number))];
        overrideController_ = new OverrideController(context.GetSharedObject<AnimationsCacheHolder>().GetAnimatorController(type));
    }

    public override AnimatorController Controller => overrideController_;

    /// <summary>Adds a holder, replacing the one of the same kind. Clips for which no slot is left cannot be shown.</summary>
    /// <param name="allowOverrideRun">The character stands, walks and runs with this holder's clips.</param>
    public bool AppendHolder(AnimatorLayerHolder? holder, bool allowOverrideRun)
    {
        if (holder is null)
        {
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, "Unable to set null holder!", this);
            return false;
        }

        if (holder.type != AnimatorLayerHolderType.Supplement)
            RemoveHolder(holder.type);
        else if (holders.Exists(other => other.file == holder.file))
            return false;
        if (holder.type == AnimatorLayerHolderType.Actual)
            RemoveHolder(AnimatorLayerHolderType.Supplement);

        foreach (var record in holder.clips)
            Place(record, holder, allowOverrideRun);
        Write(BaseControllerNames.DefaultSlot, holder.GetClipByState(AnimatorStateTag.IDLE));
        if (allowOverrideRun)
            WriteMovement(holder);
        holders.Add(holder);
        UpdateIdle();
        return true;
    }

    public void RemoveHolder(AnimatorLayerHolderType type)
    {
        foreach (var holder in holders.FindAll(holder => holder.type == type))
            RemoveHolder(holder);
    }

    /// <summary>Removes a holder. Its clips stay in their slots until those are reused, so a playing clip continues.</summary>
    public void RemoveHolder(AnimatorLayerHolder holder)
    {
        holders.Remove(holder);
        foreach (var slot in clips_.Where(slot => slot.parent == holder))
        {
            slot.parent = null;
            if (CompileConstants.EDITOR)
                overrideController_[slot.name] = null;
        }
    }

    public AnimationClip? ReadClip(string slotName) => overrideController_[slotName];

    public override bool TryGetClip(AnimationArgs args, [NotNullWhen(true)] out AnimatorClipData? clip)
    {
        clip = null;
        for (var i = holders.Count - 1; i >= 0 && clip is null; i--)
        {
            currentHolder_ = holders[i];
            base.TryGetClip(args, out clip);
        }

        return clip is not null;
    }

    public override bool TryGetClips(AnimationArgs args, [NotNullWhen(true)] out AnimatorClipData[]? clips)
    {
        clips = null;
        for (var i = holders.Count - 1; i >= 0 && clips is null; i--)
        {
            currentHolder_ = holders[i];
            base.TryGetClips(args, out clips);
        }

        return clips is not null;
    }

    /// <summary>True for walk and run states. They have slots of their own, and take none of the numbered ones.</summary>
    internal static bool IsMovement(string stateName) =>
        stateName.Contains(AnimatorStateTag.RUN, StringComparison.OrdinalIgnoreCase) || stateName.Contains(AnimatorStateTag.WALK, StringComparison.OrdinalIgnoreCase);

    private void Place(AnimatorClipData record, AnimatorLayerHolder holder, bool allowOverrideRun)
    {
        var slot = record.clip.Exists() ? Array.Find(clips_, slot => ReadClip(slot.name) == record.clip) : null;
        if (slot is null && !(allowOverrideRun && IsMovement(record.stateName)))
            slot = FindFreeSlot() ?? FreeOldestSupplement(holder);
        if (slot is null)
            return;

        // Also a freed slot that still holds the clip: the next clip would be written over it.
        if (slot.parent is null)
        {
            slot.parent = holder;
            slot.age = clipAge_++;
            Write(slot.name, record);
        }

        record.dynamicStateA = holder.useDynamicController ? slot.stateA : record.stateName;
        record.dynamicStateB = holder.useDynamicController ? slot.stateB : record.stateName;
    }

    private OverridableClip? FindFreeSlot() => Array.Find(clips_, slot => slot.parent is null);

    private OverridableClip? FreeOldestSupplement(AnimatorLayerHolder spared)
    {
        var oldest = clips_.Where(slot => slot.parent is { type: AnimatorLayerHolderType.Supplement } && slot.parent != spared).MinBy(slot => slot.age);
        if (oldest is not null)
            RemoveHolder(oldest.parent!);
        return oldest;
    }

    private void WriteMovement(AnimatorLayerHolder holder)
    {
        var run = holder.GetClipByState(AnimatorStateTag.RUN);
        Write(BaseControllerNames.IdleSlot, holder.GetClipByState(AnimatorStateTag.IDLE));
        Write(BaseControllerNames.RunSlot, run);
        Write(BaseControllerNames.RunBackSlot, holder.GetClipByState(AnimatorStateTag.RUN_BACK));
        Write(BaseControllerNames.RunLeftSlot, holder.GetClipByState(AnimatorStateTag.RUN_LEFT));
        Write(BaseControllerNames.RunRightSlot, holder.GetClipByState(AnimatorStateTag.RUN_RIGHT));
        Write(BaseControllerNames.WalkSlot, holder.GetClipByState(AnimatorStateTag.WALK) ?? run);
    }

    private void Write(string slotName, AnimatorClipData? record)
    {
        if (record is not null && record.clip.Exists())
            overrideController_[slotName] = record.clip;
    }
}
