namespace Quarn.ContentBuilder.Bundles;

/// <summary>The layers that the game gives a meaning to.</summary>
internal static class SceneLayers
{
    /// <summary>Things and enemies: they can fall, and be seen through when they hide the pit.</summary>
    public const int LocationObject = 8;

    /// <summary>Bars over what can be damaged: hidden until the player starts.</summary>
    public const int HPBar = 9;

    /// <summary>Plots: noticed by the pit, and hidden until the player starts.</summary>
    public const int InteractiveObject = 12;
}
