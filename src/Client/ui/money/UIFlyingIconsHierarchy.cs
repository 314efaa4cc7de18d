namespace UIModule;

/// <summary>The layer on which icons fly to their counter.</summary>
public sealed class UIFlyingIconsHierarchy : UIBaseHierarchy
{
    /// <summary>How far an icon has come at which part of its time.</summary>
    [Stored] public Curve curve = new();
}
