using ObrelEngine;
using Statistics;
using StatisticsModule;

namespace FacebookModule;

/// <summary>Hands the hub's events to the social SDK. While that is starting, the newest of them are queued.</summary>
public sealed class FBStatistics : SharedObjectWithDisposeFlagCheck
{
    private const int WaitingLimit = 150;

    private static readonly Queue<EventData> events_ = [];

    internal static int WaitingCount => events_.Count;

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
        events_.Enqueue(new EventData(eventName, parameters));
        SendWaitingEvents();
        if (events_.Count > WaitingLimit)
            events_.Dequeue();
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
        while (FacebookController.Sdk is { IsInitialized: true } sdk && events_.TryDequeue(out var waiting))
            ActionExtensions.SafeInvoke(sdk.LogAppEvent, waiting.EventName, waiting.Parameters);
    }

    protected override void Initialize()
    {
        events_.Clear();
        var statistics = GetSharedObject<StatisticsController>();
        Subscribe(() => statistics.EventRequested += HandleEventRequested, () => statistics.EventRequested -= HandleEventRequested);
    }

    [ResetsStatics]
    private static void ResetStatics() => events_.Clear();

    private readonly record struct EventData(string EventName, Dictionary<string, object> Parameters);
}
