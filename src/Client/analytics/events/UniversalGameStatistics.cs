using ObrelEngine.Utils;
using StatisticsModule;

namespace UniversalGameStatistics;

/// <summary>Sends the events of play by name. The constants are the ids of their rows in the table "stat_events".</summary>
public sealed class UniversalGameStatistics : ContextInstance
{
    public const int RESOURCE = 5;
    public const int TUTOR = 34;

    public void SendResource(int amount, int initialBalance, string? name, string? causingEventId) =>
        SendResource(new ResourceStatisticsArgs { amount = amount, initialBalance = initialBalance, name = name, causingEventId = causingEventId });

    public void SendResource(ResourceStatisticsArgs args) => GetSharedObject<StatisticsSender>().Send(RESOURCE, args);

    public void SendTutor() => GetSharedObject<StatisticsSender>().Send(TUTOR);
}

[Sort(5)]
public sealed class UniversalGameStatisticsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    // Both are also made on demand, so they may exist already.
    public void OnDeployLoaded(Context context)
    {
        context.GetSharedObject<UniversalGameStatistics>();
        context.GetSharedObject<AdsStatisticsSender>();
    }
}
