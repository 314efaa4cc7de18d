namespace SystemUI;

/// <summary>The canvas that lies over every scene. What it shows is made from <see cref="UISystemConfig"/>.</summary>
public sealed class UISystemCanvasHierarchy : Component
{
    [Stored] public UILoadingScreenHierarchy? LoadingScreen = null;
    [Stored] public Label? VersionLabel = null;
}
