namespace SystemUI;

/// <summary>Keys of the texts that are shown before any content is loaded.</summary>
public static class LangMap
{
    public const string uiLoading = "UI_Loading";
}
