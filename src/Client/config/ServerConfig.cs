/// <summary>The server addresses of each content environment. The properties return those of this build's environment.</summary>
[EssentialConfig("to load deploy and files")]
public sealed class ServerConfig : ProjectConfig
{
    [Stored]
    public List<ServerConfigData> Configs = [];

    private ServerConfigData? missing_;

    public string[] versionUrls => Current.versionUrls;

    public string versionURL => Current.versionURL;

    public string contentURL => Current.contentURL;

    public string adminURL => Current.adminURL;

    public string moduleURL => Current.moduleURL;

    private ServerConfigData Current => GetData() ?? (missing_ ??= ReportMissing());

    /// <summary>The entry of this build's environment, or null.</summary>
    public ServerConfigData? GetData() => Configs.Find(data => data.Server == CompileConstants.CONTENT_TYPE);

    private static ServerConfigData ReportMissing()
    {
        Exc.Report(ExcMap.RUNTIME_ERROR, data: $"The server configuration has no entry \"{CompileConstants.CONTENT_TYPE}\"");
        return new ServerConfigData();
    }
}
