/// <summary>The built-in texts of one language: those that are shown before the deploy has loaded.</summary>
public sealed class EmbeddedLocalizationsMap
{
    public EmbeddedLocalizationEntry[]? objects;
}

/// <summary>The same rows under the key "localizations". The game's own files don't use this form.</summary>
public sealed class EmbeddedLocalizationsContentMap
{
    public EmbeddedLocalizationEntry[]? localizations;
}

public sealed class EmbeddedLocalizationEntry
{
    public string id = "";
    public int lang_id;
    public string text = "";
}
