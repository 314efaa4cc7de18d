namespace DynamicTweenAnimations;

/// <summary>A tween preset, as stored in its JSON document. The field names are the keys, and each may be absent.</summary>
public sealed class SequenceSettings
{
    public TweensSettings[]? tweens;
    public TweenKeyFrames[]? keyframes;
}

/// <summary>A named moment of a preset. A later one replaces an earlier one of the same name.</summary>
public sealed class TweenKeyFrames
{
    public string? name;

    /// <summary>Seconds from the start of the sequence.</summary>
    public float moment;
}
