/*
 * Forwards events that the hub raises through EventRequested to the attribution SDK, if their
 * table row has AppsflyerBool set. Initialize looks up the manager and subscribes; each event then
 * passes through HandleEventRequested to SendEvent, which merges the parameters as text. Calling
 * SendEvent directly skips the row's flag.
 */
using ObrelEngine;
using Statistics;
using StatisticsModule;

namespace AppsFlyerPlugin;

/// <summary>Hands the hub's events to the attribution SDK. While that has not been started they are dropped.</summary>
public sealed class AppsFlyerStatistics : SharedObjectWithDisposeFlagCheck
{
    private AppsFlyerManager? manager_;

    public static event Action<string, Dictionary<string, string>>? OnEventSent;

    public void HandleEventRequested(string name, StatisticEventArgs args, StatEventsEntry entry)
    {
        if (entry.AppsflyerBool)
            SendEvent(name, args.baseParams, args.eventParams);
    }

    public void SendEvent(string eventName, Dictionary<string, object?>? baseParams, Dictionary<string, object?>? eventParams)
    {
        // The manager is null before Initialize, and Inited stays false if starting the SDK threw.
        if (manager_ is not { Inited: true } || OutsideSdks.Attribution is not { } sdk)
            return;
        var parameters = new Dictionary<string, string> { ["af_customer_user_id"] = Device.UniqueId };
        // Later entries overwrite earlier ones, so an event parameter beats a base parameter of
        // the same name, and either can replace af_customer_user_id.
        foreach (var (key, value) in SdkParameters.Join(baseParams, eventParams))
            parameters[key] = SdkParameters.ToText(value);
        sdk.SendEvent(eventName, parameters);
        // Listeners get the same dictionary as the SDK, and nothing if the SDK's call throws.
        OnEventSent.SafeInvoke(eventName, parameters);
    }

    protected override void Initialize()
    {
        manager_ = GetSharedObject<AppsFlyerManager>(allowLazy: false);
        if (TryGetSharedObject(out StatisticsController? statistics))
            Subscribe(() => statistics.EventRequested += HandleEventRequested, () => statistics.EventRequested -= HandleEventRequested);

        var dummyObject = new SceneObject(nameof(AppsFlyerDummy));
        dummyObject.AddComponent<AppsFlyerDummy>();
        Scenes.Keep(dummyObject);
        AddDisposable(() => EngineObject.DestroyNow(dummyObject));
    }

    [ResetsStatics]
    private static void ResetStatics() => OnEventSent = null;
}

/// <summary>Marks the scene object that exists as long as the attribution adapter does.</summary>
public sealed class AppsFlyerDummy : Component;
