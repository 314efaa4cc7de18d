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
        try
        {
            TryAdd(sequence, colorGradient.topLeft, label, 0, duration);
            TryAdd(sequence, colorGradient.topRight, label, 1, duration);
            TryAdd(sequence, colorGradient.bottomLeft, label, 2, duration);
            TryAdd(sequence, colorGradient.bottomRight, label, 3, duration);
            return sequence;
        }
        catch
        {
            // The corners before an invalid colour would play by themselves.
            sequence.Kill();
            throw;
        }
    }

    /// <summary>Adds one corner. It is linear, since the preset's ease is applied to the whole sequence.</summary>
    /// <param name="hex">Empty leaves the corner alone.</param>
    public void TryAdd(Sequence sequence, string? hex, Label label, int index, float duration)
    {
        if (!string.IsNullOrEmpty(hex))
            sequence.Insert(0, label.GradientCornerTo(index, ColorUtils.HexToColor(hex), duration).With(Ease.Linear));
    }
}
