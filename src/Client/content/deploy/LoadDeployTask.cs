using ObrelEngine.Infrastructure.FileSystem;
using Vantel.Amf;

namespace ObrelEngine;

/// <summary>Fetches the tables. When that fails, the game falls back to the deploy on this device.</summary>
public sealed class LoadDeployTask : LoadDeployTaskBase
{
    protected override string GetUrl()
    {
        var shown = VersionModel.GetVersion(versionModel_.deployVersion) ?? "";
        Log.Info("Content Version: {0}", shown);
        LogReporterModel.Set("deploy_version", shown);
        return VersionUtil.GetSettingsUrl(versionModel_.deployVersion, "");
    }

    protected override bool OnComplete(FileHolder? file)
    {
        ContentMapLengthUtility.Init();

        // A network's login page comes with the same status as the real file.
        if (file?.loadedBytes is [AmfMarker.Object or AmfMarker.Array, ..])
        {
            model_.deployFile = file;
            return true;
        }

        if (file is not null)
            filesManager_.Discard(file);
        model_.TryLoadOtherDeploy();
        return true;
    }
}
