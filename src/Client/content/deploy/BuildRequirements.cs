/*
 * Turns the server's answer into the flags on VersionModel that CheckMaintenanceTask reads in the
 * next step. Apply looks for the one row that fits this build, lets ApplyRow copy its verdict, and
 * then adds the debug switches, which work without a row too. Only the flag for a newer build is
 * reset here; the maintenance flags are raised but not lowered.
 */
using static ObrelEngine.DeployLoaderDeveloperSettings;

namespace ObrelEngine;

/// <summary>Checks in the version information whether this build may run: whether it is too old, or the server is under maintenance.</summary>
internal static class BuildRequirements
{
    public static void Apply(ContentVersionInfo info, VersionModel model, bool log)
    {
        model.newClientVersionDetected = false;
        if (FindRow(info, log) is { } row)
            ApplyRow(row, model);

        if (debugServerMaintenance)
        {
            Log.Info("Debug Server Maintenance Mode: ON");
            model.maintenanceDetected = true;
        }

        if (debugServerTestMaintenance)
        {
            Log.Info("Debug Server Maintenance TEST Mode: ON");
            model.maintenanceTestDetected = true;
        }
    }

    /// <summary>Picks among this platform's rows: the game's general one, else any of the game's, else any.</summary>
    private static ContentBundleInfo? FindRow(ContentVersionInfo info, bool log)
    {
        var id = ApplicationIdentifierUtils.GetIdentifier();
        if (log)
            Log.Info("[LoadVersionTask]:Test versions\nPlatform {0}\nBundle Identifier {1}", CompileConstants.PLATFORM, id);
        var ofPlatform = (info.bundle_builds ?? []).OfType<ContentBundleInfo>().Where(row => row.pf == CompileConstants.PLATFORM).ToList();
        var ofGame = ofPlatform.FindAll(row => CompileConstants.EDITOR || row.bid == id);
        // With rows for builds "7" and "" of this game, the second wins although it comes later.
        // In the editor each row of the platform counts as the game's.
        return ofGame.Find(row => string.IsNullOrWhiteSpace(row.build)) ?? ofGame.FirstOrDefault() ?? ofPlatform.FirstOrDefault();
    }

    private static void ApplyRow(ContentBundleInfo row, VersionModel model)
    {
        model.rateUrlPath = row.url;
        if (!CompileConstants.DEVELOP && !VersionUtil.IsCurrentNew(VersionModel.buildVersion, row.build_min))
        {
            Log.Info("New Version Detected");
            model.newVersionUrl = row.url;
            model.newClientVersionDetected = true;
        }

        // The operator |= does not short-circuit, so Heeds logs even if the flag is already up,
        // and a skipped maintenance leaves the flag as it was.
        if (row.maintenance > 0)
            model.maintenanceDetected |= Heeds("Maintenance Detected", "Skip maintenance in editor");
        if (row.maintenance_test > 0)
            model.maintenanceTestDetected |= Heeds("Maintenance Test Detected", "Skip Test maintenance in editor");
    }

    private static bool Heeds(string found, string skipped)
    {
        Log.Info(found);
        var skips = CompileConstants.EDITOR && skipServerMaintenanceCheckInEditor;
        if (skips)
            Log.Info(skipped);
        return !skips;
    }
}
