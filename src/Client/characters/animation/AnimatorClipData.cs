using ObrelBundles;

namespace AnimationsModule;

/// <summary>One playable clip of an animation bundle, and the states through which it is played.</summary>
public sealed class AnimatorClipData : AnimatorClipDataEntry, IRandomUseItem
{
    /// <summary>In the bundle's own controller, in lower case.</summary>
    public string stateName = "";

    /// <summary>The two states of its slot, taken in turns so that the clip can fade into itself. Absent until it has a slot.</summary>
    public string? dynamicStateA;
    public string? dynamicStateB;

    /// <summary>Absent when the bundle's controller lacks it.</summary>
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
