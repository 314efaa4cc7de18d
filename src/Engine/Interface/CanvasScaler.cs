using System.Numerics;

namespace Quarn.Engine;

/// <summary>Scales the screen canvas on its object, so that it looks equally large in windows of all sizes.</summary>
public sealed class CanvasScaler : Component
{
    [Stored] private Vector2 referenceSize = new(1080, 1920);
    [Stored] private float matchHeight = 0;

    /// <summary>The window size for which the canvas is laid out.</summary>
    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set
        {
            if (!(value.X > 0) || !(value.Y > 0) || !float.IsFinite(value.X + value.Y))
                throw new ArgumentException($"{Description}: a reference size of {value}; both sides have to be above 0.");
            referenceSize = value;
            Rescale();
        }
    }

    /// <summary>0 scales by width, 1 by height.</summary>
    public float MatchHeight
    {
        get => matchHeight;
        set
        {
            matchHeight = value >= 0 ? MathF.Min(value, 1) : 0;
            Rescale();
        }
    }

    internal float Factor(Vector2 screen)
    {
        Vector2 factors = screen / referenceSize;
        float factor = matchHeight switch
        {
            0 => factors.X,
            1 => factors.Y,

            // Halfway between half and double size lies the normal one.
            _ => MathF.Pow(factors.X, 1 - matchHeight) * MathF.Pow(factors.Y, matchHeight),
        };
        return factor > 0 ? factor : 1;
    }

    internal override void Entered() => Rescale();

    private void Rescale()
    {
        if (IsRunning && Owner.GetComponent<Canvas>() is { IsRunning: true } canvas)
            canvas.Resized();
    }
}
