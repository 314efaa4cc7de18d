using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>Finds the deploys that this device has: in its package and in its cache.</summary>
public sealed partial class LocalDeployUtils : ContextInstance
{
    public const string LOCAL_DEPLOY_VERSION = "localDeployVersion";

    /// <summary>As the developer switch of that name.</summary>
    public static bool useLocalDeployVersion;

    public static LocalDeployUtils Of(Context context) => new() { context = context };

    /// <summary>Returns the version if it is three numbers, else null: versions become names of folders and files.</summary>
    public static string? ValidOrNone(string? version) => version is not null && ThreeNumbers().IsMatch(version) ? version : null;

    /// <summary>The version that a developer wants to play, whatever the server says.</summary>
    public static bool TryGetDebugDeploy([NotNullWhen(true)] out string? version)
    {
        var wanted = DeployLoaderDeveloperSettings.useLocalDeployVersion || useLocalDeployVersion;
        version = wanted ? ValidOrNone(Preferences.GetString(LOCAL_DEPLOY_VERSION)) : null;
        return version is not null;
    }

    [DebugMethod]
    public static void SetLocalDeployVersion(string version) => Preferences.SetString(LOCAL_DEPLOY_VERSION, version);

    /// <summary>The version to play without asking a server, if the mode allows that.</summary>
    public bool TryGetLocalDeploy([NotNullWhen(true)] out string? version)
    {
        version = GetSharedObject<OnlineModel>().mode == OnlineModel.Mode.Online ? null : GetLocalVersion();
        return version is not null;
    }

    public string? GetLocalVersion() => VersionUtil.PickNew(GetCachedVersion(), GetStreamedVersion());

    /// <summary>The version whose tables were downloaded or marked last. A language file alone makes no deploy.</summary>
    public string? GetCachedVersion() => GetCachedVersion(except: null);

    /// <summary>Makes a cached version count as downloaded last: after a rollback the server may return to it.</summary>
    public void MarkAsLatest(string? version)
    {
#pragma warning disable RS0030 // It is compared with times that the file system has given, so it takes the same clock.
        IOUtils.TryOperation(() => File.SetLastWriteTimeUtc(TablesPath(version), DateTime.UtcNow));
#pragma warning restore RS0030
    }

    /// <summary>The version of the deploy in the package; null when the game has no package.</summary>
    public string? GetStreamedVersion() => TryGetSharedObject<AssetsModel>(out var assets) ? ValidOrNone(assets.deployVersion) : null;

    /// <summary>Deletes the tables of a deploy that cannot be played, if this device has another one, and returns that one's version.</summary>
    internal string? ReplaceVersion(string? version)
    {
        var packaged = GetStreamedVersion();
        var other = VersionUtil.PickNew(GetCachedVersion(except: version), packaged == version ? null : packaged);
        if (other is not null)
            GetSharedObject<FilesManagerModel>().DeleteCached(TablesPath(version));
        return other;
    }

    private string? GetCachedVersion(string? except)
    {
        var folder = IOUtils.CombineInside(GetSharedObject<FilesManagerModel>().CacheFolder, VersionUtil.DeployDirectory);
        if (!Directory.Exists(folder))
            return null;
        return IOUtils.GetDirectories(folder, ignoreErrors: true)
            .Select(path => ValidOrNone(Path.GetFileName(path)))
            .Where(version => version is not null && version != except && File.Exists(TablesPath(version)))
            .MaxBy(version => File.GetLastWriteTimeUtc(TablesPath(version)));
    }

    private string TablesPath(string? version) => GetSharedObject<FilesManagerModel>().GetCachedPath(VersionUtil.GetSettingsUrl(version, ""));

    [GeneratedRegex(@"\A[0-9]{1,9}\.[0-9]{1,9}\.[0-9]{1,9}\z")]
    private static partial Regex ThreeNumbers();

    [ResetsStatics]
    private static void ResetStatics() => useLocalDeployVersion = false;
}
