using ObrelBundles;

namespace AnimationsModule;

/// <summary>One playable clip of an animation bundle, and the states through which it is played.</summary>
public sealed class AnimatorClipData : AnimatorClipDataEntry, IRandomUseItem
{
    /// <summary>The state's name in the bundle's own controller, in lower case.</summary>
    public string stateName = "";

    /// <summary>The two states of the clip's slot, used alternately so that the clip can cross-fade into itself. Null until it has a slot.</summary>
    public string? dynamicStateA;
    public string? dynamicStateB;

    /// <summary>The clip; null when the bundle's controller lacks it.</summary>
    public AnimationClip? clip;
    public float? contactMoment;
    public float? restMoment;
    public float? startMoment;

    /// <summary>Its number among the variants of its state.</summary>
    public int index;
    public bool isIdle;

    public int RandomUseCount { get; set; }

    public override string ToString() => $"Clip {clip.OrNone()?.Name} State {stateName}";
}
