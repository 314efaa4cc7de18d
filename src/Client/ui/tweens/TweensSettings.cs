namespace DynamicTweenAnimations;

/// <summary>One tween of a preset. It animates the first of these that it has: a whole vector, alpha, gradient, field of view, single components.</summary>
public sealed class TweensSettings
{
    /// <summary>A key frame whose moment replaces <see cref="start"/>.</summary>
    public string? startKey;
    public float start;

    /// <summary>A key frame whose moment replaces <see cref="duration"/>.</summary>
    public string? durationKey;
    public float duration;

    /// <summary>The path from the root to the target, such as "Body.Label". Empty for the root itself.</summary>
    public string? hierarchy;

    /// <summary>One of <see cref="DynamicTweenValueName"/>, case-insensitive.</summary>
    public string? valueName;
    public float? alpha;
    public float? fov;
    public float? x;
    public float? y;
    public float? z;

    /// <summary>The maximum of a random offset that is added to each component separately.</summary>
    public float? random;

    /// <summary>The easing, by name or number; linear when absent.</summary>
    public Ease? ease;

    /// <summary>Plays from the given value to the current one.</summary>
    public bool from;
    public bool relative;
    public ColorGradient? colorGradient;
}

/// <summary>The end colours of a label's corners, such as "FF8000" or "#FF800040". An empty corner stays as it is.</summary>
public sealed class ColorGradient
{
    public string? topLeft;
    public string? topRight;
    public string? bottomLeft;
    public string? bottomRight;
}
