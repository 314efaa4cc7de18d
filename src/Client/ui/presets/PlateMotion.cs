namespace UIModule;

/// <summary>The settings of a template's entrance animation, in which its plates appear one by one. A <see cref="PlateTween"/> plays it.</summary>
public sealed class PlateMotion : Component
{
    /// <summary>The plates that come first. They slide in from the top or bottom edge of the screen, whichever is nearer.</summary>
    [Stored] internal RectTransform[] sliding = [];

    /// <summary>The plates that follow. They scale up in place.</summary>
    [Stored] internal RectTransform[] growing = [];

    /// <summary>The delay before the first plate, so that neighbouring templates appear one after the other.</summary>
    [Stored] internal float delaySeconds = 0;

    /// <summary>The time from one plate's start to the next one's.</summary>
    [Stored] internal float stepSeconds = 0.06f;
    [Stored] internal float plateSeconds = 0.18f;

    /// <summary>A cubic ease-out.</summary>
    internal static float Eased(float share) => 1 - MathF.Pow(1 - Math.Clamp(share, 0, 1), 3);
}
