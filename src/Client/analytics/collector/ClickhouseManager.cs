using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Statistics;
using StatisticsModule;
using Keys = Clickhouse.ClickhouseMessageConstants;

namespace Clickhouse;

/// <summary>
/// The analytics destination for our own collector server. It turns the hub's events into messages and queues them by priority;
/// <see cref="ClickhouseStatisticsSender"/> posts them.
/// </summary>
public sealed class ClickhouseManager : SharedObjectWithDisposeFlagCheck
{
    public const string TIMESTAMP = "timestamp";

    /// <summary>The maximum number of queued messages.</summary>
    public const int storageLimit = 150;

    private StatisticsData data_ = null!;
    private ClickhouseStatisticsSender sender_ = null!;

    public static StatisticsModel Model { get; private set; } = null!;

    public static ClickhouseEventSessionSaver WaitingEventSaver { get; } = new(ClickhouseEventSessionSaver.WAITING_KEY);

    public static ClickhouseEventSessionSaver SendingEventSaver { get; } = new(ClickhouseEventSessionSaver.SENDING_KEY);

    /// <summary>True once a message has been discarded because the queue was full of more important ones.</summary>
    public static bool storageOverflowHappened { get; private set; }

    [DebugMethod]
    public static void SwitchClickhouseLogs() => ClickhouseDeveloperSettings.log = true;

    public void HandleEventRequested(string name, StatisticEventArgs args, StatEventsEntry entry)
    {
        if (entry.ClickhouseBool)
            SendEvent(args);
    }

    public void SendEvent(StatisticEventArgs args)
    {
        var message = BuildMessage(args);
        if (ClickhouseDeveloperSettings.log)
            LogAdding(message);
        var time = GetEventTime(args, message);
        message[Keys.EventTimestamp] = time;

        var priority = data_.TryGetSetting(args.code, out var row) ? row.ClickhousePriority : 0;
        TryAddToQueue(new StatisticEventData(priority, time), ClickhouseSharedUtils.ToText(message));
        sender_.TrySendNext();
    }

    /// <summary>Queues a message. In a full queue it replaces one that is not more important, or is discarded.</summary>
    public void TryAddToQueue(StatisticEventData data, string text)
    {
        var waiting = Model.waitingEvents;
        if (waiting.Count < storageLimit)
        {
            waiting.Add(text);
            Model.eventsData.Add(data);
            if (ClickhouseDeveloperSettings.log)
                Log.Info("[ClickHouse Logs] Added straight to queue. Queue size {0}", waiting.Count);
        }
        else if (FindReplaceable(Model.eventsData, data.Priority) is { } position)
        {
            waiting[position] = text;
            Model.eventsData[position] = data;
            if (ClickhouseDeveloperSettings.log)
                Log.Info("[ClickHouse Logs] Replacing in Queue. Queue size {0}, position {1}", waiting.Count, position);
        }
        else
        {
            storageOverflowHappened = true;
            if (ClickhouseDeveloperSettings.log)
                Log.Info("[ClickHouse Logs] No place in queue. Discarding.");
            return;
        }

        WaitingEventSaver.SaveEvents(waiting);
    }

    /// <summary>Discards every message that has not been delivered.</summary>
    public void Reset()
    {
        Model.waitingEvents.Clear();
        Model.eventsData.Clear();
        Model.sendingEvents.Clear();
        Model.RenewDeviceId();
        WaitingEventSaver.ClearEvents();
        SendingEventSaver.ClearEvents();
    }

    /// <summary>Lists the name and time of each queued message, one per line.</summary>
    public string GetAllEvents() =>
        string.Concat(Model.waitingEvents.Select(ClickhouseSharedUtils.Parse).Select(message => $"{message[Keys.EventName]} {message[Keys.EventTimestamp]}\n"));

    protected override void Initialize()
    {
        Model = new StatisticsModel();
        var statistics = GetSharedObject<StatisticsController>();
        data_ = GetSharedObject<StatisticsData>();
        sender_ = GetSharedObject<ClickhouseStatisticsSender>();

        var address = ProjectConfigs.Get<ServerConfig>()?.GetData()?.statisticsURL;
        Model.StatisticsUrl = StatisticsUtils.SafeAddressOrEmpty(address, nameof(ServerConfigData.statisticsURL));
        if (ClickhouseDeveloperSettings.log)
            Log.Info("{0}", "[ClickHouse Logs] HandleVersionInfo " + Model.StatisticsUrl);
        Subscribe(() => statistics.EventRequested += HandleEventRequested, () => statistics.EventRequested -= HandleEventRequested);
    }

    [ResetsStatics]
    private static void ResetStatics() => (Model, storageOverflowHappened) = (null!, false);

    private static Dictionary<string, object?> BuildMessage(StatisticEventArgs args)
    {
        var message = new Dictionary<string, object?>();

        // The device id is sent once for the whole batch.
        foreach (var (name, key) in Keys.ClickhouseConstantsMap)
            if (key != Keys.DeviceID && args.baseParams is not null && args.baseParams.TryGetValue(name, out var value))
                message[key] = value;
        foreach (var (key, value) in args.eventArguments?.GetArguments(codeName: true) ?? [])
            message[key] = value;
        return message;
    }

    /// <summary>
    /// Returns the index of the message to replace: the last one of the lowest priority, or the oldest of those if the new one has the same
    /// priority. Returns null if the new one's priority is lower.
    /// </summary>
    private static int? FindReplaceable(List<StatisticEventData> queue, int priority)
    {
        var (last, oldest) = (0, 0);
        for (var i = 1; i < queue.Count; i++)
        {
            var lowest = queue[last].Priority;
            if (queue[i].Priority > lowest)
                continue;
            if (queue[i].Priority < lowest || queue[i].Timestamp < queue[oldest].Timestamp)
                oldest = i;
            last = i;
        }

        return queue[last].Priority < priority ? last : queue[last].Priority == priority ? oldest : null;
    }

    private int GetEventTime(StatisticEventArgs args, Dictionary<string, object?> message)
    {
        if (args.eventArguments is IEventArgumentsTimeStamp { timestamp: > 0 and var own })
            return own;
        if (message.GetValueOrDefault(TIMESTAMP) is int stated and > 0)
            return stated;
        if (message.GetValueOrDefault(Keys.EventTimestamp) is int raised and > 0)
            return raised;
        return GetSharedObject<ITimeManager>(allowLazy: false) is { TrueCurrentTimestamp: > 0 and var now } ? now : TimeUtils.GetCurrentTime();
    }

    private void LogAdding(Dictionary<string, object?> message)
    {
        var shown = ClickhouseSharedUtils.Parse(ClickhouseSharedUtils.MaskSecrets(ClickhouseSharedUtils.ToText(message), data_));
        var parameters = shown.Properties().Select(parameter => FormattableString.Invariant($"\n<{parameter.Name} = {parameter.Value}> "));
        Log.Info("[ClickHouse Logs] Adding new event {0}. Params: {1}", shown[Keys.EventName]?.ToString(), string.Concat(parameters));
    }
}
