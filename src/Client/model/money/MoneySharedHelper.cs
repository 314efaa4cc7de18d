/*
 * Finds or creates the balance record of a currency, changes it, and then announces the change
 * through MoneyChangedGlobalEvent. The overloads for a MoneyValue or a MoneyBatch end in the two
 * methods that take an id, and AddOrSpendMoney picks one of these by sign. Both check the amount
 * first, so a refused one neither creates a record nor raises an event.
 */
using MoneyContent;
using SharedModel;

namespace MoneySharedLogic;

/// <summary>The only way in which balances change. Inside commands only.</summary>
public static class MoneySharedHelper
{
    public static void AddMoney(
        ISharedModelManager manager, ContentLink<MoneyEntry> id, int value, int continuedEventId, int pointId, string? pointType)
    {
        if (!CheckValue(id, value))
            return;
        var money = GetOrAddMoneyModel(manager, id.Id);
        var change = Change(money, value);
        // Only adding clears this flag. A record that was created by spending keeps it until money
        // is first added.
        money.Virgin = false;
        Announce(id.Id, change, continuedEventId, pointId, pointType);
    }

    public static void AddMoney(ISharedModelManager manager, MoneyValue value, int pointId, string? pointType) =>
        AddMoney(manager, value.link, value.Value, 0, pointId, pointType);

    public static void AddMoney(ISharedModelManager manager, MoneyBatch moneyBatch, int pointId, string? pointType)
    {
        // Each currency is announced on its own, while the batch is still being enumerated, so
        // handlers must not change the batch. An amount of 0 is reported and skipped, and the rest
        // still go through.
        foreach (var money in moneyBatch)
            AddMoney(manager, money, pointId, pointType);
    }

    /// <summary>Subtracts the amount, even if the balance goes negative. Callers that must not overdraw check first.</summary>
    public static void SpendMoney(
        ISharedModelManager manager, ContentLink<MoneyEntry> id, int value, int continuedEventId, int pointId, string? pointType)
    {
        if (!CheckValue(id, value))
            return;
        var money = GetOrAddMoneyModel(manager, id.Id);
        // Spending 5 from a balance of 3 leaves -2 and announces -5.
        Announce(id.Id, Change(money, -value), continuedEventId, pointId, pointType);
    }

    /// <inheritdoc cref="SpendMoney(ISharedModelManager, ContentLink{MoneyEntry}, int, int, int, string)"/>
    public static void SpendMoney(ISharedModelManager manager, MoneyValue value, int pointId, string? pointType) =>
        SpendMoney(manager, value.link, value.Value, 0, pointId, pointType);

    /// <inheritdoc cref="SpendMoney(ISharedModelManager, ContentLink{MoneyEntry}, int, int, int, string)"/>
    public static void SpendMoney(ISharedModelManager manager, MoneyBatch moneyBatch, int pointId, string? pointType)
    {
        foreach (var money in moneyBatch)
            SpendMoney(manager, money, pointId, pointType);
    }

    /// <summary>
    /// Looks at the amount only; the id has no influence on the result.
    /// </summary>
    public static bool Validate(ContentLink<MoneyEntry> id, int value) => value > 0;

    public static MoneySharedModel GetOrAddMoneyModel(ISharedModelManager manager, int id)
    {
        var key = RecordKey.Of(id);
        if (manager.TryGetNode<MoneySharedModel>(key, out var money))
        {
            // A save may hold the record without it.
            if (money.EntryId != id)
                money.EntryId = id;
            return money;
        }

        money = CreateMoneyModel(key, id);
        // Added before it is changed, so whoever watches the map can subscribe in time for the
        // first change.
        manager.GetNodes<MoneySharedModel>().Add(key, money);
        return money;
    }

    public static MoneySharedModel CreateMoneyModel(string key, int entryId) => new(key) { EntryId = entryId, Virgin = true };

    /// <summary>Adds a positive amount; otherwise spends the negated amount.</summary>
    internal static void AddOrSpendMoney(
        ISharedModelManager manager, ContentLink<MoneyEntry> id, int value, int continuedEventId, int pointId, string? pointType)
    {
        // A value of 0 goes to SpendMoney, which reports and ignores it. The limit is there
        // because int.MinValue has no positive counterpart: it is raised to -2147483647 and spent
        // as 2147483647.
        if (value > 0)
            AddMoney(manager, id, value, continuedEventId, pointId, pointType);
        else
            SpendMoney(manager, id, -Math.Max(value, -int.MaxValue), continuedEventId, pointId, pointType);
    }

    private static bool CheckValue(ContentLink<MoneyEntry> id, int value)
    {
        if (Validate(id, value))
            return true;
        Exc.Report(ExcMap.SHARED_OBJECT_ERROR, $"Money value can't be zero or negative: {id.Id} {value}");
        return false;
    }

    /// <summary>Changes the balance, clamped to the range of an int, and returns the actual change.</summary>
    private static int Change(MoneySharedModel money, int change)
    {
        var before = money.Value;
        // The sum is made as a long, since an int would wrap around. Adding 10 to 2147483640
        // stores 2147483647 and returns 7, the part that fitted.
        money.Value = MoneyValue.ClampToInt((long)before + change);
        return money.Value - before;
    }

    private static void Announce(int id, int change, int continuedEventId, int pointId, string? pointType)
    {
        // Must be set before the event is raised, because handlers read the static field. At the
        // limit of an int, Value can be 0, and the event is still raised.
        MoneyChangedGlobalEvent.args = new MoneyChangedEventArgs
        {
            Value = change,
            Type = id,
            ContinuedEventId = continuedEventId,
            PointId = pointId,
            PointType = pointType,
        };
        Context.root.InvokeEventInChildren<MoneyChangedGlobalEvent>();
    }
}
