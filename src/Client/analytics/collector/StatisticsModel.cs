namespace Clickhouse;

/// <summary>The messages that the collector's server has not yet confirmed. Each is the JSON text of one event.</summary>
public sealed class StatisticsModel
{
    private const string DeviceIdKey = "Analytics.Clickhouse.Random";

    /// <summary>The messages that are not yet posted. The list is bounded, and a more important message may replace one.</summary>
    public readonly List<string> waitingEvents = [];

    /// <summary>The messages of the batch in flight and of failed batches. They stay until the server answers "ok".</summary>
    public readonly List<string> sendingEvents = [];

    /// <summary>One entry for each of <see cref="waitingEvents"/>, at the same index.</summary>
    public readonly List<StatisticEventData> eventsData = [];

    public StatisticsModel()
    {
        DeviceId = LocalData.GetValueSafe(DeviceIdKey, 0);
        if (DeviceId == 0)
            RenewDeviceId();
    }

    /// <summary>The collector's URL; empty in a build without a collector.</summary>
    public string StatisticsUrl { get; set; } = "";

    public string DeviceModel { get; } = Device.Model;

    /// <summary>A random number that identifies this installation. It stays on the device: requests carry another id.</summary>
    public int DeviceId { get; private set; }

    public void RenewDeviceId()
    {
        DeviceId = RandomSource.Global.Next(int.MaxValue);
        LocalData.SetValue(DeviceIdKey, DeviceId);
    }
}

/// <summary>The data that decides which queued message is replaced when the queue is full.</summary>
/// <param name="Priority">Higher is more important.</param>
/// <param name="Timestamp">In Unix seconds.</param>
public readonly record struct StatisticEventData(int Priority, int Timestamp);
