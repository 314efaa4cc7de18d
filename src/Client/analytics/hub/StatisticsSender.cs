using Purchasing;

namespace StatisticsModule;

/// <summary>
/// The entry point through which every part of the game sends statistics events. The hub installs the two delegates; before the player's
/// consent, and in galleries, there is no hub and events are dropped.
/// </summary>
public sealed class StatisticsSender : ContextInstance
{
    public Action<StatisticEventArgs>? SendEvent;
    public Action<IProductHolder>? SendPurchaseEvent;

    /// <param name="id">The id of a row of the table "stat_events".</param>
    public void Send(int id, IEventArguments? eventArguments = null) =>
        SendEvent?.Invoke(new StatisticEventArgs { code = id, eventArguments = eventArguments });

    /// <summary>Passes a purchased product to the purchase subscribers. It creates no statistics event.</summary>
    public void SendPurchase(IProductHolder product) => SendPurchaseEvent?.Invoke(product);

    protected override void OnInit() => Log.Info("StatisticsSender is initialized in {0}", context);
}
