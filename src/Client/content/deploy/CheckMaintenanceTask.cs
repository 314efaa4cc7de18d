namespace ObrelEngine;

/// <summary>Blocks its queue when the server requires a newer build, or is closed for maintenance.</summary>
/// <param name="stopped">Runs in these cases.</param>
public sealed class CheckMaintenanceTask(Action? stopped = null) : LoadContentTask
{
    public override void Start()
    {
        if (versionModel_.newClientVersionDetected)
        {
            Log.Warning("The server requires a newer build than {0}", VersionModel.buildVersion);
            versionModel_.ReportNewVersion();
        }
        else if (versionModel_.maintenanceDetected)
        {
            Log.Warning("The server is closed for maintenance");
            versionModel_.ReportMaintenance(versionModel_.maintenanceTestDetected, GoOn);
        }
        else
        {
            GoOn();
        }

        if (!IsCompleted)
            stopped?.Invoke();
    }

    /// <summary>Nobody plays past a closed server.</summary>
    internal override void StopWaiting()
    {
    }

    private void GoOn()
    {
        if (!IsCompleted)
            Complete();
    }
}
