/*
 * Turns typed calls into statistics events. A method that takes plain values packs them into an
 * argument object and calls its overload, which pairs that object with the id of the event. All
 * paths end in the private Send, which hands both to the shared StatisticsSender. The class keeps
 * no state of its own, so its methods can be called in any order.
 */
using StatisticsModule;

namespace UniversalStatistics;

/// <summary>Sends the common events by name. The constants are the ids of their rows in the table "stat_events".</summary>
public sealed class UniversalStatistics : ContextInstance
{
    /// <summary>
    /// The hub looks up a row by this id and offers the event to no destination when there is none,
    /// so a constant must change together with its row.
    /// </summary>
    public const int PURCHASE = 2;
    public const int SESSION = 4;
    public const int PUSH = 6;
    public const int ERROR = 8;
    public const int ADMON = 9;
    public const int TICKET = 11;
    public const int IAP_PROCESSING = 17;
    public const int IAP = 19;
    /// <summary>
    /// The number in the name is not the id: FIRST_DAY_ADMONS5 is 29 and FIRST_DAY_ADMONS15 is 32.
    /// Each is an event with a row of its own.
    /// </summary>
    public const int FIRST_DAY_ADMONS1 = 26;
    public const int FIRST_DAY_ADMONS2 = 27;
    public const int FIRST_DAY_ADMONS3 = 28;
    public const int FIRST_DAY_ADMONS5 = 29;
    public const int FIRST_DAY_ADMONS7 = 30;
    public const int FIRST_DAY_ADMONS10 = 31;
    public const int FIRST_DAY_ADMONS15 = 32;
    public const int FPS = 37;
    public const int SUBSCRIPTION = 54;
    public const int SUB_CLAIM = 55;

    /// <summary>
    /// All four parameters are strings, so the compiler does not notice two that are swapped; named
    /// arguments at the call help.
    /// </summary>
    public void SendPurchase(string? orderId, string? itemId, string? category, string? resourceName) =>
        SendPurchase(new PurchaseStatisticsArgs { orderId = orderId, itemId = itemId, category = category, resourceName = resourceName });

    public void SendPurchase(PurchaseStatisticsArgs args) => Send(PURCHASE, args);

    /// <summary>
    /// The timestamp is in Unix seconds and may lie in the past, as for a session reported after it
    /// has ended.
    /// </summary>
    public void SendSession(int timestamp, int duration, int active) =>
        SendSession(new SessionStatisticsArgs { timestamp = timestamp, duration = duration, active = active });

    public void SendSession(SessionStatisticsArgs args) => Send(SESSION, args);

    public void SendPush(int timeToOpen, string? pushId) => SendPush(new PushStatisticsArgs { timeToOpen = timeToOpen, pushId = pushId });

    public void SendPush(PushStatisticsArgs args) => Send(PUSH, args);

    public void SendError(string? errorId) => SendError(new ErrorStatisticsArgs { errorId = errorId });

    public void SendError(ErrorStatisticsArgs args) => Send(ERROR, args);

    /// <summary>
    /// A third completed ad is SendAdmon(3, 1, ...), which goes out under id 9 with quantity 3 and
    /// completion_flag 1.
    /// </summary>
    public void SendAdmon(int quantity, int completionFlag, string? format, string? rewardType, string? rewardName) =>
        SendAdmon(new AdmonStatisticsArgs
        {
            quantity = quantity,
            completionFlag = completionFlag,
            format = format,
            rewardType = rewardType,
            rewardName = rewardName,
        });

    public void SendAdmon(AdmonStatisticsArgs args) => Send(ADMON, args);

    public void SendTicket(int balance, string? rewardType, string? rewardName) =>
        SendTicket(new TicketStatisticsArgs { balance = balance, rewardType = rewardType, rewardName = rewardName });

    public void SendTicket(TicketStatisticsArgs args) => Send(TICKET, args);

    /// <summary>
    /// Reports one stage of a purchase under id 17; the completed purchase has its own event,
    /// SendIap, under id 19.
    /// </summary>
    public void SendIapProcessing(string? itemId, string? currency, string? status, float amount) =>
        SendIapProcessing(new IapProcessingStatisticsArgs { itemId = itemId, currency = currency, status = status, amount = amount });

    public void SendIapProcessing(IapProcessingStatisticsArgs args) => Send(IAP_PROCESSING, args);

    public void SendIap(int payments, string? itemId, string? currency, string? validationToken, string? orderId, float amount) =>
        SendIap(new IapStatisticsArgs
        {
            payments = payments,
            itemId = itemId,
            currency = currency,
            validationToken = validationToken,
            orderId = orderId,
            amount = amount,
        });

    public void SendIap(IapStatisticsArgs args) => Send(IAP, args);

    /// <summary>
    /// Carries no parameters: the id alone tells which event it is.
    /// </summary>
    public void SendFirstDayAdmons1() => Send(FIRST_DAY_ADMONS1);

    public void SendFirstDayAdmons2() => Send(FIRST_DAY_ADMONS2);

    public void SendFirstDayAdmons3() => Send(FIRST_DAY_ADMONS3);

    public void SendFirstDayAdmons5() => Send(FIRST_DAY_ADMONS5);

    public void SendFirstDayAdmons7() => Send(FIRST_DAY_ADMONS7);

    public void SendFirstDayAdmons10() => Send(FIRST_DAY_ADMONS10);

    public void SendFirstDayAdmons15() => Send(FIRST_DAY_ADMONS15);

    /// <summary>
    /// The average comes last, after the type, and not beside the minimum and maximum.
    /// </summary>
    public void SendFps(int minFps, int maxFps, string? type, float avgFps) =>
        SendFps(new FpsStatisticsArgs { minFps = minFps, maxFps = maxFps, type = type, avgFps = avgFps });

    public void SendFps(FpsStatisticsArgs args) => Send(FPS, args);

    public void SendSubscription(string? status, string? subPeriodEnd) =>
        SendSubscription(new SubscriptionStatisticsArgs { status = status, subPeriodEnd = subPeriodEnd });

    public void SendSubscription(SubscriptionStatisticsArgs args) => Send(SUBSCRIPTION, args);

    public void SendSubClaim() => Send(SUB_CLAIM);

    /// <summary>
    /// Fetches the sender at each call, so this class needs no setup before its first event. A null
    /// args means that the event has no parameters of its own.
    /// </summary>
    private void Send(int id, IEventArguments? args = null) => GetSharedObject<StatisticsSender>().Send(id, args);
}
