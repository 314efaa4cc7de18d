using UIModule;

namespace QuarnBuildingModule;

/// <summary>The template of a marker that follows a place in the level.</summary>
public class FollowingMarkerHierarchy : UIBaseHierarchy
{
    /// <summary>An arrow that points up until it is turned.</summary>
    [Stored] public Image? SpinningIcon = null;
    [Stored] public Image? StaticIcon = null;
    [Stored] public Button? Button = null;
    [Stored] public Label Text = null!;

    /// <summary>The parent of everything visible.</summary>
    [Stored] public SceneObject Content = null!;

    /// <summary>The canvas group that dims the marker.</summary>
    [Stored] public CanvasGroup? Fade = null;
    [Stored] public Jolt? Jolt = null;
}
