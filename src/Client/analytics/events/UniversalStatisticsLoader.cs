using ObrelEngine.Utils;

namespace UniversalStatistics;

/// <summary>Starts the sessions, after all destinations have subscribed to the hub.</summary>
[Sort(4)]
public sealed class UniversalStatisticsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context)
    {
        // Whoever has sent an event earlier has made it already.
        context.GetSharedObject<UniversalStatistics>();
        context.shared.Add<ErrorStatisticsSender>();
        context.shared.Add<SessionTimeStatisticsSender>();
        context.shared.Add<SessionTimeTracker>();
    }
}
