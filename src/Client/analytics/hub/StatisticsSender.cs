using Purchasing;

namespace StatisticsModule;

/// <summary>
/// Where every part of the game hands in its statistics events. The hub installs the two delegates; before the player's
/// consent, and in galleries, there is no hub and events are dropped.
/// </summary>
public sealed class StatisticsSender : ContextInstance
{
    public Action<StatisticEventArgs>? SendEvent;
    public Action<IProductHolder>? SendPurchaseEvent;

    /// <param name="id">Of a row of the table "stat_events".</param>
    public void Send(int id, IEventArguments? eventArguments = null) =>
        SendEvent?.Invoke(new StatisticEventArgs { code = id, eventArguments = eventArguments });

    /// <summary>Hands a product that was bought to whoever follows purchases. It makes no event.</summary>
    public void SendPurchase(IProductHolder product) => SendPurchaseEvent?.Invoke(product);

    protected override void OnInit() => Log.Info("StatisticsSender is initialized in {0}", context);
}
