using SharedModel;
using Statistics;

namespace UniversalStatistics;

/// <summary>
/// Decides once in a run whether the last session continues. If not, it sends the finished session and then the new one. It waits for the game
/// to load and for the first answer about the country, so that both events can carry it.
/// </summary>
public sealed class SessionTimeStatisticsSender : SharedObjectWithDisposeFlagCheck
{
    public const int SESSION_START = 1;
    public const int SESSION_END = 0;

    private bool sessionStarted_;
    private bool geoRequested_;

    /// <summary>True once this run has decided whether it begins a new session.</summary>
    public bool StatSentOnStart { get; private set; }

    protected override void Initialize()
    {
        var geo = GetSharedObject<GeoController>();
        geoRequested_ = geo.IsGeoSet || geo.FirstGeoRequested;
        if (!geoRequested_)
            Subscribe(() => geo.OnFirstGeoRequested += HandleGeoRequested, () => geo.OnFirstGeoRequested -= HandleGeoRequested);
        AddDisposable(context.events.Subscribe<SessionStartGlobalEvent>(HandleSessionStart));
    }

    private void HandleGeoRequested()
    {
        geoRequested_ = true;
        TrySendSessionStats();
    }

    private void HandleSessionStart()
    {
        sessionStarted_ = true;
        TrySendSessionStats();
    }

    private void TrySendSessionStats()
    {
        if (StatSentOnStart || !sessionStarted_ || !geoRequested_)
            return;

        var user = GetSharedObject<ISharedModelManager>().GetNode<UserSharedModel>();
        var now = TimeUtils.GetCurrentTime();
        if (StartSessionController.HasSessionEnded(user, now))
        {
            // In this order, so that each of the two events carries the number of its own session.
            var statistics = GetSharedObject<UniversalStatistics>();
            var (start, end) = (user.LastSessionStartTimestmp, user.LastSessionEndTimestamp);
            if (start != 0 && end > start)
                statistics.SendSession(end, end - start, SESSION_END);
            GetSharedObject<ISharedCommandsManager>().Add(new StartSessionCommand(StatisticsUtils.ReadClientVersion()));
            statistics.SendSession(now, 0, SESSION_START);
        }

        StatSentOnStart = true;
        context.InvokeEvent<SessionStatsSentGlobalEvent>(bubbleUp: true, fallDown: true);
    }
}

/// <summary>Raised in every context once it has been decided whether this run begins a new session.</summary>
public sealed class SessionStatsSentGlobalEvent : GlobalEvent;
