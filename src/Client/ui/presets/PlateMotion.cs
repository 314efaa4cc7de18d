namespace UIModule;

/// <summary>Says how a template comes plate by plate; a <see cref="PlateTween"/> plays it.</summary>
public sealed class PlateMotion : Component
{
    /// <summary>These come first, over the nearer of the screen's upper and lower edge.</summary>
    [Stored] internal RectTransform[] sliding = [];

    /// <summary>These follow, and grow in their place.</summary>
    [Stored] internal RectTransform[] growing = [];

    /// <summary>Before the first plate, so that neighbours come one after the other.</summary>
    [Stored] internal float delaySeconds = 0;

    /// <summary>From one plate's start to that of the next.</summary>
    [Stored] internal float stepSeconds = 0.06f;
    [Stored] internal float plateSeconds = 0.18f;

    /// <summary>Fast, then slow.</summary>
    internal static float Eased(float share) => 1 - MathF.Pow(1 - Math.Clamp(share, 0, 1), 3);
}
