using System.Globalization;
using MoneySharedLogic;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using UniversalStatistics;

namespace UniversalGameStatistics;

/// <summary>Sends an event for each change of the player's money, or one for a series. Optional: no loader adds it.</summary>
public sealed class MoneyChangeSender : MoneyChangeStatisticsSenderBase
{
    private readonly ContinuedStatisticsSender<MoneyContinuedEventArgs> continuedMoneySender_ = new();

    protected override void HandleMoneyChanged()
    {
        var change = MoneyChangedGlobalEvent.args!;
        if (!MoneyUtils.TryGetMoney(sharedModelManager, change.Type, out var money))
            return;
        var args = new ResourceStatisticsArgs
        {
            amount = change.Value,
            initialBalance = money.Value - change.Value,
            name = money.MoneyEntry?.TechTitle,
            causingEventId = statisticsController.LastResourceCommandId.ToString(CultureInfo.InvariantCulture),
        };
        if (change.ContinuedEventId == 0)
            Send(args);
        else
            continuedMoneySender_.AddEvent(new MoneyContinuedEventArgs(change.ContinuedEventId, Send, args));
    }

    protected override void HandleUpdate() => continuedMoneySender_.Update();

    private void Send(ResourceStatisticsArgs args) => GetSharedObject<UniversalGameStatistics>().SendResource(args);
}

/// <summary>A series of changes of money: the amounts add up, and all else is that of the first change.</summary>
public sealed class MoneyContinuedEventArgs(int id, Action<ResourceStatisticsArgs> sendAction, ResourceStatisticsArgs args)
    : ContinuedStatisticsArgs(id)
{
    public Action<ResourceStatisticsArgs> SendAction { get; } = sendAction;

    public ResourceStatisticsArgs Args { get; } = args;

    public override float TimeToSend => 3;

    public override void SendEvent() => SendAction.SafeInvoke(Args);

    public override void UpdateEvent(ContinuedStatisticsArgs newEvent)
    {
        Args.amount += ((MoneyContinuedEventArgs)newEvent).Args.amount;
        LastUpdateTime = EngineEventInfo.time;
    }
}
