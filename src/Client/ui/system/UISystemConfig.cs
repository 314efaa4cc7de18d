namespace SystemUI;

/// <summary>The templates that are shown before any content is there.</summary>
[EssentialConfig("to show the loading screen")]
public sealed class UISystemConfig : ProjectConfig
{
    [Stored] public UILoadingScreenHierarchy? LoadingScreen = null;
    [Stored] public UIBroadcastHierarchy? BroadcastMessage = null;
    [Stored] public Label? ClientVersion = null;
    [Stored] public UIGDPRHierarchy? GDPR = null;
}
