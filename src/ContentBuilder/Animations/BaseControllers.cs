/*
 * Writes one controller file into the resources for each value of AnimatorControllerType. Make
 * lists the slot names, creates a one-second placeholder clip for each, and builds states that
 * refer to those clips by index. The types differ only in how many numbered slots CountSlots gives
 * them.
 */
using AnimationsModule;
using static AnimationsModule.BaseControllerNames;

namespace Quarn.ContentBuilder.Animations;

/// <summary>The built-in controllers. They hold only placeholders, which each figure replaces by its own clips.</summary>
internal static class BaseControllers
{
    public static void Add(Sources sources, AssetBundleWriter resources)
    {
        foreach (var type in Enum.GetValues<AnimatorControllerType>())
            resources.Add(NameOf(type) + ControllerFile.Extension, ControllerFile.Write(Make(type)));
    }

    private static AnimatorController Make(AnimatorControllerType type)
    {
        OverridableClip[] numbered = [.. Enumerable.Range(0, CountSlots(type)).Select(number => new OverridableClip(number))];
        // A name's position here is its clip index in the controller, so the clips below must be
        // created in this same order.
        string[] slots = [DefaultSlot, IdleSlot, WalkSlot, RunSlot, RunBackSlot, RunLeftSlot, RunRightSlot, .. numbered.Select(slot => slot.name)];
        ControllerState[] states =
        [
            new("default", Clip(DefaultSlot)),
            new(AnimatorStateTag.RUNWALK, AnimatorStateTag.WALK_SPEED, new(Clip(IdleSlot), 0), new(Clip(WalkSlot), 0.5f, Optional: true), new(Clip(RunSlot), 1)),
            new(AnimatorStateTag.RUN, AnimatorStateTag.STRAFE_SPEED, new(Clip(RunLeftSlot), -1), new(Clip(RunSlot), 0), new(Clip(RunRightSlot), 1)),
            .. numbered.SelectMany(slot => (ControllerState[])[new(slot.stateA, Clip(slot.name)), new(slot.stateB, Clip(slot.name))]),
        ];
        return new AnimatorController(slots.Select(slot => new AnimationClip(slot, length: 1)), new ControllerLayer(states));

        // A name that is absent from the slots would give -1, so each slot used in a state must
        // also be listed above.
        int Clip(string slot) => Array.IndexOf(slots, slot);
    }
}
