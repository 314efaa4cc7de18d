namespace DynamicTweenAnimations;

/// <summary>Makes the tween that changes the corner colours of a label.</summary>
public sealed class TextColorGradientController
{
    /// <summary>Creates the tween, or returns null for a target without a label.</summary>
    public Tween? Handle(Transform target, ColorGradient colorGradient, float duration)
    {
        if (target.SceneObject.GetComponent<Label>() is not { } label)
            return null;
        var sequence = new Sequence(label);
        TryAdd(sequence, colorGradient.topLeft, label, 0, duration);
        TryAdd(sequence, colorGradient.topRight, label, 1, duration);
        TryAdd(sequence, colorGradient.bottomLeft, label, 2, duration);
        TryAdd(sequence, colorGradient.bottomRight, label, 3, duration);
        return sequence;
    }

    /// <param name="hex">Empty leaves the corner alone.</param>
    public void TryAdd(Sequence sequence, string? hex, Label label, int index, float duration)
    {
        if (!string.IsNullOrEmpty(hex))
            sequence.Insert(0, label.GradientCornerTo(index, ColorUtils.HexToColor(hex), duration));
    }
}
