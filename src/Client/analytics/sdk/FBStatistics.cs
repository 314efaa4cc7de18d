using ObrelEngine;
using Statistics;
using StatisticsModule;

namespace FacebookModule;

/// <summary>Hands the hub's events to the social SDK. While that is starting, the newest of them are queued.</summary>
public sealed class FBStatistics : SharedObjectWithDisposeFlagCheck
{
    private const int WaitingLimit = 150;

    private static readonly Queue<EventData> Events = [];

    internal static int WaitingCount => Events.Count;

    public void HandleEventRequested(string name, StatisticEventArgs args, StatEventsEntry entry)
    {
        if (entry.FacebookBool)
            SendEvent(name, args.baseParams, args.eventParams);
    }

    public void SendEvent(string eventName, Dictionary<string, object?>? baseParams, Dictionary<string, object?>? eventParams)
    {
        if (FacebookController.Sdk is null)
            return;
        var parameters = new Dictionary<string, object> { ["user_id"] = Device.UniqueId };
        foreach (var (key, value) in SdkParameters.Join(baseParams, eventParams))
            parameters[key] = value ?? "";

        // Always through the queue, so that no event overtakes those that wait.
        Events.Enqueue(new EventData(eventName, parameters));
        SendWaitingEvents();
        if (Events.Count > WaitingLimit)
            Events.Dequeue();
    }

    public void TrackPurchase(string currency, decimal revenue, string? itemId, decimal revenueUsd, int userId)
    {
        if (FacebookController.Sdk is { IsInitialized: true } sdk)
            sdk.LogPurchase(revenue, currency, new() { ["user_id"] = userId, ["item_id"] = itemId ?? "", ["revenue_usd"] = revenueUsd });
    }

    /// <summary>Does nothing: the SDK is given no tracking choice of the player.</summary>
    public void UpdateFacebookTrackingEnabled()
    {
    }

    /// <summary>Sends the queued events once the SDK is ready. An event that fails is reported, and the others are still sent.</summary>
    internal void SendWaitingEvents()
    {
        while (FacebookController.Sdk is { IsInitialized: true } sdk && Events.TryDequeue(out var waiting))
            ActionExtensions.SafeInvoke(sdk.LogAppEvent, waiting.EventName, waiting.Parameters);
    }

    protected override void Initialize()
    {
        Events.Clear();
        var statistics = GetSharedObject<StatisticsController>();
        Subscribe(() => statistics.EventRequested += HandleEventRequested, () => statistics.EventRequested -= HandleEventRequested);
    }

    [ResetsStatics]
    private static void ResetStatics() => Events.Clear();

    private readonly record struct EventData(string EventName, Dictionary<string, object> Parameters);
}
