namespace SystemUI;

/// <summary>The templates that are shown before any content is loaded.</summary>
[EssentialConfig("to load splash screen")]
public sealed class UISystemConfig : ProjectConfig
{
    [Stored] public UILoadingScreenHierarchy? LoadingScreen = null;
    [Stored] public UIBroadcastHierarchy? BroadcastMessage = null;
    [Stored] public Label? ClientVersion = null;
    [Stored] public UIGDPRHierarchy? GDPR = null;
}
