/// <summary>The built-in texts of one language: those that are shown before the deploy has loaded.</summary>
public sealed class EmbeddedLocalizationsMap
{
    public EmbeddedLocalizationEntry[]? objects;
}

public sealed class EmbeddedLocalizationEntry
{
    public string id = "";
    public int lang_id;
    public string text = "";
}
