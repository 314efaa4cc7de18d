using ObrelEngine.Utils;
using Statistics;

namespace BramselCommon;

/// <summary>
/// Sends variants of one base event, such as one for each level reached. A variant has a name of its own, but the
/// destinations and the priority of the base event. The type table lists a generator under the id of its base event.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class StatisticsEventGenerator : IDisposable
{
    public int EventId { get; private set; }

    /// <summary>The row of the base event; null while there is none.</summary>
    public StatEventsEntry? Entry => context.GetSharedObject<StatisticsData>().TryGetSetting(EventId, out var entry) ? entry : null;

    /// <summary>Set by <see cref="OnInitialize"/> once the generator has its data.</summary>
    protected bool initialized { get; set; }

    protected Context context { get; private set; } = null!;

    protected StatisticsController statistics { get; private set; } = null!;

    /// <summary>When true, each variant is sent only once for each installation.</summary>
    protected virtual bool impossibleToSendTwice_ => false;

    public void Init(Context context, int eventId)
    {
        this.context = context;
        EventId = eventId;
        statistics = context.GetSharedObject<StatisticsController>();
        if (Entry is not null)
            OnInitialize();
        Subscribe();
    }

    public void TryGenerateAndSend(GenerateEventArgs args)
    {
        if (!initialized && Entry is not null)
            OnInitialize();
        if (initialized)
            GenerateAndSend(args);
    }

    public virtual void Dispose() => OnDispose();

    /// <summary>Attaches to the game's events that feed this generator.</summary>
    protected virtual void Subscribe()
    {
    }

    /// <summary>Called while <see cref="Entry"/> exists, until it has set <see cref="initialized"/>.</summary>
    protected virtual void OnInitialize()
    {
    }

    protected virtual string GenerateEventName(StatEventsEntry eventsEntry, string? eventData) => $"{eventsEntry.Name}_{eventData}";

    protected abstract void GenerateAndSend(GenerateEventArgs args);

    protected internal virtual void OnDispose()
    {
    }
}

/// <param name="IntValue">The value that may trigger a variant.</param>
public readonly record struct GenerateEventArgs(int IntValue);
