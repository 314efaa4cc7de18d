namespace ObrelEngine;

[Placeholder("version data")]
public sealed class VersionModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>The deploy version to load.</summary>
    public string? deployVersion;

    /// <summary>Base addresses of all files that are not in the package.</summary>
    public string[] contentUrls = [];
}
