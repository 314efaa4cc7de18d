using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>Finds the deploys that this device has: in its package and in its cache.</summary>
public sealed partial class LocalDeployUtils : ContextInstance
{
    public const string LOCAL_DEPLOY_VERSION = "localDeployVersion";

    /// <summary>Some file systems keep even seconds only.</summary>
    private static readonly TimeSpan coarsestFileTime_ = TimeSpan.FromSeconds(2);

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

    public string? GetLocalVersion() => GetLocalVersion(except: []);

    /// <summary>The version whose tables were downloaded or marked last. A language file alone makes no deploy.</summary>
    public string? GetCachedVersion() => CachedVersions().MaxBy(TimeOf);

    /// <summary>
    /// Makes a cached version count as downloaded last, whatever the clock says now or said when the others came: the server may also return to
    /// an earlier version.
    /// </summary>
    public void MarkAsLatest(string? version)
    {
        var latestOther = CachedVersions().Where(other => other != version).Select(TimeOf).DefaultIfEmpty().Max();
        if (!File.Exists(TablesPath(version)) || TimeOf(version) > latestOther)
            return;
        try
        {
            File.SetLastWriteTimeUtc(TablesPath(version), latestOther + coarsestFileTime_);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning("{0}", failure.Message);
        }
    }

    /// <summary>The version of the deploy in the package; null when the game has no package.</summary>
    public string? GetStreamedVersion() => TryGetSharedObject<AssetsModel>(out var assets) ? ValidOrNone(assets.deployVersion) : null;

    /// <summary>The version to play in place of some that cannot be played.</summary>
    internal string? GetLocalVersion(HashSet<string?> except)
    {
        var packaged = GetStreamedVersion();
        return VersionUtil.PickNew(CachedVersions().Except(except).MaxBy(TimeOf), except.Contains(packaged) ? null : packaged);
    }

    /// <summary>Makes later starts fetch the deploy anew, or do without it. False when the disk refuses.</summary>
    internal bool TryDeleteTables(string? version)
    {
        GetSharedObject<FilesManagerModel>().DeleteCached(TablesPath(version));
        return !File.Exists(TablesPath(version));
    }

    private IEnumerable<string?> CachedVersions()
    {
        var folder = IOUtils.CombineInside(GetSharedObject<FilesManagerModel>().CacheFolder, VersionUtil.DeployDirectory);
        return Directory.Exists(folder)
            ? IOUtils.GetDirectories(folder, ignoreErrors: true)
                .Select(path => ValidOrNone(Path.GetFileName(path)))
                .Where(version => version is not null && File.Exists(TablesPath(version)))
            : [];
    }

    private DateTime TimeOf(string? version) => File.GetLastWriteTimeUtc(TablesPath(version));

    private string TablesPath(string? version) => GetSharedObject<FilesManagerModel>().GetCachedPath(VersionUtil.GetSettingsUrl(version, ""));

    [GeneratedRegex(@"\A[0-9]{1,9}\.[0-9]{1,9}\.[0-9]{1,9}\z")]
    private static partial Regex ThreeNumbers();

    [ResetsStatics]
    private static void ResetStatics() => useLocalDeployVersion = false;
}
