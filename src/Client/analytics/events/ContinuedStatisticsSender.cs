using ObrelEngine.Infrastructure;

namespace UniversalStatistics;

/// <summary>Merges a series of events with one id, such as the coins paid into a plot, into a single event.</summary>
public sealed class ContinuedStatisticsSender<T> where T : ContinuedStatisticsArgs
{
    private readonly OrderedDictionary<int, T> events_ = [];

    public void AddEvent(T newEvent)
    {
        if (events_.TryAdd(newEvent.Id, newEvent))
            return;
        var waiting = events_[newEvent.Id];
        waiting.LastUpdateTime = EngineEventInfo.time;
        waiting.UpdateEvent(newEvent);
    }

    /// <summary>Sends the events whose series have ended. The owner calls it once a frame.</summary>
    public void Update()
    {
        // By index, and removed before it is sent: sending may add an event.
        for (var i = 0; i < events_.Count; i++)
        {
            var waiting = events_.GetAt(i).Value;
            if (!waiting.ShouldSend)
                continue;
            events_.RemoveAt(i--);
            waiting.SendEvent();
        }
    }
}
