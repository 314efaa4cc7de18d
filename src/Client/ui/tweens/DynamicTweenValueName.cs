namespace DynamicTweenAnimations;

/// <summary>The valid values of <see cref="TweensSettings.valueName"/>.</summary>
public static class DynamicTweenValueName
{
    public const string POSITION = "position";
    public const string LOCAL_POSITION = "localposition";
    public const string ROTATION = "rotation";
    public const string LOCAL_ROTATION = "localrotation";
    public const string EULER_ANGLES = "eulerangles";
    public const string LOCAL_ANGLES = "localangles";
    public const string LOCAL_EULER_ANGLES = "localeulerangles";
    public const string SCALE = "scale";
    public const string LOCAL_SCALE = "localscale";

    // These two select nothing: alpha and gradient have keys of their own.
    public const string COLOR = "color";
    public const string COLOR_GRADIENT = "colorGradient";
}
