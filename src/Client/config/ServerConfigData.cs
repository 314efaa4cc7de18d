/// <summary>The server URLs of one content environment. An empty one disables the feature that needs it.</summary>
public sealed class ServerConfigData
{
    /// <summary>The environment, spelt as in <see cref="CompileConstants.CONTENT_TYPE"/>.</summary>
    [Stored]
    public string Server = "";

    /// <summary>The URLs of the version information, tried in turn.</summary>
    [Stored]
    public string[] versionUrls = [];

    [Stored]
    public string versionURL = "";

    /// <summary>The URL for content, patches and uploaded reports.</summary>
    [Stored]
    public string contentURL = "";

    [Stored]
    public string adminURL = "";

    [Stored]
    public string moduleURL = "";

    /// <summary>The URL of the collector of statistics events.</summary>
    [Stored]
    public string statisticsURL = "";

    /// <summary>The host of the game's API in the offline mode, which has no version information to name one.</summary>
    [Stored]
    public string apiURL = "";
}
