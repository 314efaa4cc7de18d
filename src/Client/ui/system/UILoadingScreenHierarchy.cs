/*
 * Holds the loading screen's optional parts; UILoadingScreen skips a missing slider or label.
 */
namespace SystemUI;

public sealed class UILoadingScreenHierarchy : Component
{
    [Stored] public CanvasGroup? CanvasGroup = null;
    [Stored] public Slider? ProgressSlider = null;
    [Stored] public Label? LoadingLabel = null;
}
