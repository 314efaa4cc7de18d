/*
 * Settles which deploy the later steps load, and leaves the result in VersionModel and
 * DeployPatchStorage. Start either plays a local version at once, asks the server, or goes on
 * without one. An answer passes through HandleLoaded, which checks and parses it, to Apply, which
 * stores it and has PickVersion choose. A usable result ends in ReportAndComplete; Fail does not
 * complete the step, so the queue stays here. With giveUp set, the server's answer updates the
 * remote versions and flags, but not the deploy version or its patch.
 */
using Newtonsoft.Json;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using SystemUI;

namespace ObrelEngine;

/// <summary>
/// Chooses the deploy version: the device's own while it counts as current, else the server's, else the device's own as a fallback. Without
/// any, it never completes.
/// </summary>
/// <param name="giveUp">Makes it a background check, which leaves the version in use alone. Called when the server does not respond.</param>
public sealed class LoadVersionTask(Action? giveUp = null) : LoadContentTask
{
    public const string COMMON_VERSION_INFO_FILE_NAME = "versions.info";

    /// <summary>In characters. A longer answer is no version information, and logging and parsing it would take many times its memory.</summary>
    private const int LongestInfo = 1_000_000;

    /// <summary>
    /// Skips the look at the local deploy in Start, and also turns on the detailed logging of the
    /// answer.
    /// </summary>
    private bool forceRemote_;

    private static string FileName => CheckVersionController.loadCompactFile && CompileConstants.MOBILE
        ? $"{CompileConstants.PLATFORM}_{ApplicationIdentifierUtils.GetIdentifier()}_version.info"
        : COMMON_VERSION_INFO_FILE_NAME;

    /// <summary>The URLs of the version information, to be tried in turn. Empty for a game without a server.</summary>
    public static string[] GetAddresses()
    {
        if (ProjectConfigs.Get<ServerConfig>() is not { } config)
            return [];
        // The listed addresses are used as they stand and come first; only the single versionURL
        // gets the file name appended, and it is the last resort.
        var addresses = config.versionUrls.Where(address => !string.IsNullOrEmpty(address));
        return string.IsNullOrEmpty(config.versionURL) ? [.. addresses] : [.. addresses, config.versionURL + FileName];
    }

    /// <summary>The version that the server wants in this mode; null until it has named one.</summary>
    public static string? ChooseVersion(Context context)
    {
        var versions = context.GetSharedObject<VersionModel>();
        var onlyCritical = context.GetSharedObject<OnlineModel>().mode == OnlineModel.Mode.LazyOnlineCritOnly;
        return onlyCritical ? versions.remoteCriticalVersion : versions.remoteNewestVersion;
    }

    /// <summary>Splits the address of a patch into its path below "public/" and the hosts that serve it.</summary>
    public static void SetPatchData(string? patchUrl)
    {
        // A missing or relative address leaves the path and hosts of an earlier call in place.
        if (!Uri.TryCreate(patchUrl, UriKind.Absolute, out var address))
            return;
        // The path /a/public/x/y.bin has the segments "/", "a/", "public/", "x/" and "y.bin",
        // which gives "x/y.bin". Without a "public/" segment the result is empty, and the hosts
        // stay unchanged.
        VersionModel.PatchUrl = string.Concat(address.Segments.SkipWhile(segment => segment != "public/").Skip(1));
        if (VersionModel.PatchUrl.Length > 0 && ConfiguredHosts() is [var hosts])
            VersionModel.PatchHostings = hosts.Split(';');
    }

    public LoadVersionTask SetForceRemote(bool value)
    {
        forceRemote_ = value;
        return this;
    }

    public override void Start()
    {
        if (FindCurrentLocalVersion() is { } current)
            PlayOffline(current);
        else if (GetAddresses() is { Length: > 0 } addresses)
            StartLoad(addresses);
        else
            GoWithoutServer(null);
    }

    internal override void StopWaiting()
    {
        // No version is chosen yet at this point, so there is no deploy to give up as the base
        // method does. Without a local deploy the wait goes on.
        if (LocalDeployUtils.Of(context).GetLocalVersion() is not null)
            GoWithoutServer(null);
    }

    private static string[] ConfiguredHosts() => ProjectConfigs.Get<ServerConfig>()?.contentURL is { Length: > 0 } host ? [host] : [];

    private string? FindCurrentLocalVersion()
    {
        // A deploy named for debugging also takes the way to the server, since PickVersion and
        // GoWithoutServer put it first in any case.
        if (forceRemote_ || !context.GetSharedObject<OnlineModel>().hasActualDeploy || LocalDeployUtils.TryGetDebugDeploy(out _))
            return null;
        return LocalDeployUtils.Of(context).TryGetLocalDeploy(out var version) ? version : null;
    }

    private void StartLoad(string[] addresses) => filesManager_.AddLoadTask(new LoadFileArgs("", FileType.Text, addresses)
    {
        queue = NewDownloads(),
        forceRemote = true,
        forceRefresh = true,
        readCache = false,
        writeCache = false,
        useMemory = false,
        useDefaultHosting = false,
        silent = true,
        errorless = true,
        restartCounter = LoadFileRemoteTask.RESTART_COUNT,
        silentLoadOnRelease = true,
        callback = HandleLoaded,
    });

    private void HandleLoaded(FileHolder? file)
    {
        // Text and address are taken out before the file is unloaded, and the unloading comes
        // before the check of isOver_, so that a late answer is released too.
        var (text, address) = (file?.loadedText, file?.args.DisplayUrl);
        if (file is not null)
            filesManager_.Unload(file);
        if (isOver_)
            return;
        // A missing text fails this pattern as well as an empty one or one of 1,000,001
        // characters.
        if (text is not { Length: > 0 and <= LongestInfo })
        {
            Log.Info("Load version info from {0} failed", address);
            GoWithoutServer(null);
            return;
        }

        if (forceRemote_)
            Log.Info("Loaded version info json: {0}", text);
        ContentVersionInfo info;
        try
        {
            info = JsonRecords.Read<ContentVersionInfo>(text);
        }
        catch (Exception failure) when (failure is JsonException or OverflowException or FormatException or InvalidCastException)
        {
            GoWithoutServer($"text:{text} exc:{failure.Message}");
            return;
        }

        Apply(info);
    }

    private void Apply(ContentVersionInfo info)
    {
        // PickVersion reads these two through ChooseVersion, so they must be set before it is
        // called.
        versionModel_.remoteCriticalVersion = LocalDeployUtils.ValidOrNone(info.deploy_min);
        versionModel_.remoteNewestVersion = LocalDeployUtils.ValidOrNone(info.deploy);
        versionModel_.contentUrls = info.content_urls is { Length: > 0 } hosts ? hosts : ConfiguredHosts();
        BuildRequirements.Apply(info, versionModel_, log: forceRemote_);
        if (giveUp is null)
        {
            if (PickVersion() is not { } version)
            {
                Fail("The server names no version, and this device has none");
                return;
            }

            versionModel_.deployVersion = version;
            // The patch must match the picked version exactly. If none does, the URL becomes null,
            // which also clears that of an earlier choice.
            DeployPatchStorage.Url = info.patches?.FirstOrDefault(patch => patch?.version == version)?.url;
        }

        versionModel_.SetVersionInfo(info);
        ReportAndComplete();
    }

    private string? PickVersion()
    {
        // Returns before hasServerVersion is set, so a debug deploy is not marked as the current
        // one when loading ends.
        if (LocalDeployUtils.TryGetDebugDeploy(out var wanted))
            return wanted;
        if (ChooseVersion(context) is not { } chosen)
        {
            Log.Warning("The version server names no sound version");
            return LocalDeployUtils.Of(context).GetLocalVersion();
        }

        var version = VersionUtil.PickNew(versionModel_.deployVersion, chosen);
        Log.Info("{0} => {1}", chosen, version);
        // Lets ContentLoaderModel mark the deploy as current once it is loaded, unless a later
        // step clears the flag because files are missing or damaged.
        model_.hasServerVersion = true;
        return version;
    }

    /// <param name="problem">What was wrong with the answer, if there was one.</param>
    private void GoWithoutServer(string? problem)
    {
        var local = LocalDeployUtils.TryGetDebugDeploy(out var wanted) ? wanted : LocalDeployUtils.Of(context).GetLocalVersion();
        // A background check fails here even if a local deploy exists, because PlayOffline would
        // overwrite the version in use.
        if (giveUp is not null || local is null)
        {
            Fail(problem);
            return;
        }

        if (problem is not null)
            Log.Warning("The version info cannot be read: {0}", problem);
        PlayOffline(local);
    }

    private void PlayOffline(string version)
    {
        Log.Info("offline deploy version: {0}", version);
        versionModel_.deployVersion = version;
        versionModel_.contentUrls = ConfiguredHosts();
        DeployPatchStorage.Url = null;
        // Whoever reads the version information gets a record without a server too, with the local
        // version as the newest.
        versionModel_.SetVersionInfo(new ContentVersionInfo { deploy = version, data_centers = [new DataCenter { title = "authUrl", url = "???" }] });
        ReportAndComplete();
    }

    private void Fail(string? problem)
    {
        Exc.Report(ExcMap.UNABLE_TO_CHECK_VERSION, "Can't load version info", this, problem);
        if (giveUp is not null)
            giveUp();
        else
            TellPlayer();
    }

    // The table that says how reports are shown is part of what could not be loaded.
    private async void TellPlayer()
    {
        await Localisation.LangSettled;
        // The language may settle only after the context is gone, so this is checked after the
        // wait.
        if (!context.disposed && context.GetSharedObject<UILoadingScreen>(out var screen, allowLazy: false))
            screen.SetLoadingText(Localisation.Get("UI_NoContent"));
    }

    private void ReportAndComplete()
    {
        // Listeners must hear of the version first, since completing the step can start the next
        // one at once.
        context.events.Invoke<VersionLoaded>();
        Complete();
    }
}
