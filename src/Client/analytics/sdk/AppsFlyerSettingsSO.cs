namespace AppsFlyerPlugin;

/// <summary>The game's account with the attribution service. Only a build that has the SDK brings this asset.</summary>
public sealed class AppsFlyerSettingsSO : ProjectConfig
{
    /// <summary>A secret: never write it to the log.</summary>
    [Stored]
    public string AppKey = "";

    [Stored]
    public string IosReleaseAppId = "";

    [Stored]
    public string IosTestAppId = "";
}
