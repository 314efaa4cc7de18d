/// <summary>The languages that the game knows.</summary>
[EssentialConfig("to localisations in game")]
public sealed class LangIdMap : ProjectConfig
{
    [Stored]
    public LangId[] map = [];
}

public sealed class LangId
{
    /// <summary>The system language that maps to this language.</summary>
    [Stored]
    public SystemLanguage engineLangId;

    [Stored]
    public int embeddedLangId;

    /// <summary>The code in the names of files, such as "en".</summary>
    [Stored]
    public string target = "";

    [Stored]
    public string title = "";

    [Stored]
    public string iosName = "";

    [Stored]
    public bool supported;

    /// <summary>Marks the fallback for devices whose own language is not supported.</summary>
    [Stored]
    public bool byDefault;
}
