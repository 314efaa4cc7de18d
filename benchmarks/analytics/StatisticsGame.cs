using Quarn.Game;
using Facade = UniversalStatistics.UniversalStatistics;

namespace Quarn.Benchmarks.Analytics;

/// <summary>The whole game without a window, at its start window, with the terms accepted.</summary>
internal sealed class StatisticsGame : IDisposable
{
    private const int LongestLoading = 600;

    /// <param name="folder">The player's data; a temporary folder when null.</param>
    /// <param name="collector">Its address; empty for none.</param>
    public StatisticsGame(string? folder, string collector)
    {
        Host = new HeadlessHost(GameSetup.Options with { DataFolder = folder });
        Host.StepUntil(() => LocalData.CheckInitialization(silent: true), LongestLoading);
        LocalData.SetValue("GDPRAccepted", true);
        ProjectConfigs.Get<ServerConfig>()!.GetData()!.statisticsURL = collector;
        if (!Host.StepUntil(() => !LoadingStatusChangedEvent.IsLoading, LongestLoading) || !Context.root.TryFindServiceDebug(out Facade? statistics))
            throw new InvalidOperationException("The game has not started.");
        Statistics = statistics;
    }

    public HeadlessHost Host { get; }

    public Facade Statistics { get; }

    public void Dispose() => Host.Dispose();
}
