using System.Diagnostics.CodeAnalysis;
using static ObrelEngine.DeployLoaderDeveloperSettings;

namespace ObrelEngine;

/// <summary>Shows on the version label that a developer has changed how the deploy is found.</summary>
public sealed class OfflineModeInfoProvider : ICurrentVersionInfoProvider
{
    public string Color => "#00AA00";

    public int Sort => 0;

    public bool GetInfo([NotNullWhen(true)] out string? info)
    {
        info = offlineDeploy || useLocalDeployVersion ? "offline"
            : lazyOnline || lazyOnlineCritOnly ? "lazyOnline"
            : null;
        return info is not null;
    }
}
