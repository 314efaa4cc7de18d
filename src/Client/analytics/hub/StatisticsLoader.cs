using ObrelEngine.Utils;
using StatisticsModule;

namespace Statistics;

/// <summary>Starts the hub, before the loaders of its sources and destinations run.</summary>
[Sort(-1)]
public sealed class StatisticsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context) => context.shared.Add<StatisticsInitializer>();
}

public sealed class StatisticsInitializer : ContextInstance
{
    protected override void OnInit()
    {
        // A download before the player's consent has made the sender already.
        GetSharedObject<StatisticsSender>();
        context.shared.Add<StatisticsData>();
        context.shared.Add<StatisticsController>();
        context.shared.Add<GeoController>();
    }
}
