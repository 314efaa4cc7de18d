/*
 * Forwards events from the hub's EventRequested to the analytics SDK when their table row has
 * FirebaseBool set. Initialize fetches the core manager and subscribes; HandleEventRequested then
 * filters by row, and SendEvent turns the values into text. SendEventDebug feeds SendEvent from
 * JSON, so it skips the row's flag but still needs a started SDK.
 */
using Newtonsoft.Json;
using ObrelEngine.Utils;
using Statistics;
using StatisticsModule;

namespace FirebaseModule;

/// <summary>Hands the hub's events to the analytics SDK. Until that is ready they are dropped.</summary>
public sealed class FirebaseStatistics : SharedObjectWithDisposeFlagCheck
{
    private FirebaseCoreManager core_ = null!;

    public void HandleEventRequested(string name, StatisticEventArgs args, StatEventsEntry entry)
    {
        if (entry.FirebaseBool)
            SendEvent(name, args.baseParams, args.eventParams);
    }

    public void SendEvent(string eventName, Dictionary<string, object?>? baseParams, Dictionary<string, object?>? eventParams)
    {
        // Builds a list, not a dictionary, so a name found in both sets is passed twice, the base
        // value first.
        if (core_.Initialized)
            OutsideSdks.Analytics?.LogEvent(eventName, [.. SdkParameters.Join(baseParams, eventParams).Select(pair => (pair.Key, SdkParameters.ToText(pair.Value)))]);
    }

    /// <summary>Sends an event bypassing the hub, without base parameters.</summary>
    /// <param name="json">Such as {"name": "test", "param": ["level"], "value": ["3"]}.</param>
    [DebugMethod]
    public void SendEventDebug(string json)
    {
        var test = JsonConvert.DeserializeObject<TestEventJson>(json, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None });
        if (string.IsNullOrEmpty(test?.name))
            throw new ArgumentException("""Expected a text such as {"name": "test", "param": ["level"], "value": ["3"]}""", nameof(json));
        // Zip stops at the shorter array: param ["a", "b"] with value ["1"] sends only a=1. A
        // repeated name makes ToDictionary throw.
        SendEvent(test.name, null, (test.param ?? []).Zip(test.value ?? []).ToDictionary(pair => pair.First, object? (pair) => pair.Second));
    }

    protected override void Initialize()
    {
        core_ = GetSharedObject<FirebaseCoreManager>();
        var statistics = GetSharedObject<StatisticsController>();
        Subscribe(() => statistics.EventRequested += HandleEventRequested, () => statistics.EventRequested -= HandleEventRequested);
    }

    private sealed record TestEventJson(string? name, string[]? param, string[]? value);
}
