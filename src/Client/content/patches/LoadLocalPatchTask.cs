using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace ObrelEngine;

/// <summary>Applies the built-in text "LocalPatch", with which developers try changes. Release builds ignore it.</summary>
public sealed class LoadLocalPatchTask : SyncTask, ILevelLoadingTask
{
    public LoadLocalPatchTask() => Priority = 10001;

    /// <summary>Applies it again while the game runs. Lists that were read before stay as they are.</summary>
    [DebugMethod]
    public static void LoadLocalPatch()
    {
        if (!Context.root.TryFindContext("Permanent", out var permanent))
            return;
        var task = new LoadLocalPatchTask();
        task.Init(permanent);
        task.Start();
    }

    public override void Body()
    {
        if (CompileConstants.RELEASE || Resources.LoadText("LocalPatch") is not { } patch)
            return;
        Log.Info("Loading local patch");
        try
        {
            new PatchUtilsTreeFormat(context).ApplyPatch(patch);
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, "Unable to apply content/resources/LocalPatch.json", exc: failure);
        }
    }
}
