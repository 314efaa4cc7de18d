namespace StatisticsModule;

/// <summary>Where every part of the game hands in its statistics events.</summary>
[Placeholder("statistics")]
public sealed class StatisticsSender : ContextInstance
{
    public Action<StatisticEventArgs>? SendEvent;

    public void Send(int id, IEventArguments? eventArguments = null) => SendEvent?.Invoke(new StatisticEventArgs(id, eventArguments));
}

public readonly record struct StatisticEventArgs(int id, IEventArguments? eventArguments);
