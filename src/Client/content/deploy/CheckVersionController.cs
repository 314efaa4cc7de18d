using ObrelEngine.Infrastructure;

namespace ObrelEngine;

/// <summary>Adds the steps that ask the version server to a queue.</summary>
public sealed class CheckVersionController : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Phones ask for the small file of their own build, in place of the one for all.</summary>
    public static bool loadCompactFile;

    /// <param name="forceRemote">Ask the server although the deploy of this device counts as current.</param>
    /// <param name="giveUp">Makes it a background check. Called where a step would otherwise block the queue.</param>
    public void CheckNewVersion(TaskQueue queue, bool forceRemote, Action? giveUp = null)
    {
        queue.Add(new LoadVersionTask(giveUp).SetForceRemote(forceRemote));
        queue.Add(new CheckMaintenanceTask(giveUp));
    }

    [ResetsStatics]
    private static void ResetStatics() => loadCompactFile = false;
}
