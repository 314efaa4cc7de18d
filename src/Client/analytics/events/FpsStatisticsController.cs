using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using UniversalStatistics;
using Facade = UniversalStatistics.UniversalStatistics;

namespace UniversalGameStatistics;

/// <summary>
/// Sends the frame rate at the interval of the table "universal_statistics_settings". What was sampled after the last
/// such event is stored when the game quits, and sent as a "postback" at each start until a newer one replaces it.
/// </summary>
public sealed class FpsStatisticsController : SharedObjectWithDisposeFlagCheck
{
    public const string LAST_STAT_KEY = "last_fps_stat";

    private const float SampleSeconds = 3;

    private readonly FpsCounterUtil fpsUtil_ = new(SampleSeconds);
    private UniversalStatisticsSettingsEntry settings_ = null!;
    private int secondsSinceEvent_;

    public FpsStat LastStat
    {
        get => LocalData.GetValueSafe(LAST_STAT_KEY, default(FpsStat));
        set => LocalData.SetValue(LAST_STAT_KEY, value);
    }

    protected override void Initialize()
    {
        if (!context.content!.GetSettings(out UniversalStatisticsSettingsEntry? settings) || settings.FpsEventInterval == 0)
            return;
        settings_ = settings;
        var time = GetSharedObject<ITimeManager>();
        Subscribe(() => time.EachSecondTick += HandleSecond, () => time.EachSecondTick -= HandleSecond);
        AddDisposable(context.events.Subscribe<EngineUpdateEvent>(fpsUtil_.Update));
        AddDisposable(context.events.Subscribe<ApplicationQuit>(HandleQuit));
        if (LocalData.HasValue<FpsStat>(LAST_STAT_KEY))
            Send(LastStat, "postback");
    }

    private void HandleSecond()
    {
        if (++secondsSinceEvent_ < settings_.FpsEventInterval)
            return;
        Send(fpsUtil_.stat, "full");
        secondsSinceEvent_ = 0;
        fpsUtil_.Reset();
    }

    private void HandleQuit()
    {
        if (fpsUtil_.stat.Current != 0)
            LastStat = fpsUtil_.stat;
    }

    private void Send(FpsStat stat, string type) => GetSharedObject<Facade>().SendFps(stat.Min, stat.Max, type, stat.Average);
}

/// <summary>Runs last, since the frame rate of the run before is sent at once.</summary>
[Sort(999)]
public sealed class UniversalStatisticsLoader : IPluginLoader
{
    public void Execute(Context context)
    {
    }

    public void OnDeployLoaded(Context context) => context.shared.Add<FpsStatisticsController>();
}
