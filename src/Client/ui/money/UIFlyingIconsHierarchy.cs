namespace UIModule;

/// <summary>The layer on which icons fly to their counter.</summary>
public sealed class UIFlyingIconsHierarchy : UIBaseHierarchy
{
    /// <summary>The easing curve of an icon's flight.</summary>
    [Stored] public Curve curve = new();
}
