using ObrelEngine.Infrastructure.FileSystem;
using Vantel.Amf;

namespace ObrelEngine;

/// <summary>Fetches the tables. When they cannot be had, the game goes back to the deploy that this device has.</summary>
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
        if (file?.loadedBytes is [AmfMarker.Object, ..])
        {
            model_.deployFile = file;
            return true;
        }

        if (file is not null)
            filesManager_.Discard(file);
        model_.hasServerVersion = false;
        if (LocalDeployUtils.Of(context).GetLocalVersion() is not { } local || local == versionModel_.deployVersion)
            return true;

        Log.Warning("Deploy {0} cannot be had; going on with {1}", versionModel_.deployVersion, local);
        versionModel_.deployVersion = local;
        DeployPatchStorage.Url = null;
        context.GetSharedObject<OnlineModel>().hasActualDeploy.Set(false);
        return false;
    }
}
