/// <summary>
/// Holds the project's extra build symbols and legal page addresses, each empty until set.
/// </summary>
[EssentialConfig("to work in editor")]
public sealed class ProjectSettingsConfig : ProjectConfig
{
    /// <summary>Build symbols.</summary>
    [Stored]
    public string additionalDefines = "";

    [Stored]
    public string privacyPolicyUrl = "";

    [Stored]
    public string termsOfUseUrl = "";
}
