using System.Diagnostics.CodeAnalysis;
using SharedModel;

namespace MoneySharedLogic;

/// <summary>Read-only queries on the player's balances.</summary>
public static class MoneyUtils
{
    public static int GetValue(ISharedModelManager manager, int moneyType) =>
        TryGetMoney(manager, moneyType, out var money) ? money.Value : 0;

    public static bool TryGetMoney(ISharedModelManager manager, int id, [NotNullWhen(true)] out MoneySharedModel? money) =>
        manager.TryGetNode(RecordKey.Of(id), out money);

    public static bool TryGetMoney(Context context, int id, [NotNullWhen(true)] out MoneySharedModel? money) =>
        TryGetMoney(context.GetSharedObject<ISharedModelManager>(), id, out money);

    /// <param name="moneyRequired">The missing amount. For a currency that the player never had, it is the full amount and the check always fails.</param>
    public static bool IsEnoughMoney(ISharedModelManager manager, int moneyType, int moneyAmount, out int moneyRequired)
    {
        moneyRequired = moneyAmount;
        if (!TryGetMoney(manager, moneyType, out var money))
            return false;
        moneyRequired = MoneyValue.ClampToInt(Math.Max(0, (long)moneyAmount - money.Value));
        return money.Value >= moneyAmount;
    }

    public static bool IsEnoughMoney(ISharedModelManager manager, MoneyValue moneyValue) =>
        IsEnoughMoney(manager, moneyValue, out int _);

    public static bool IsEnoughMoney(ISharedModelManager manager, MoneyValue moneyValue, out int moneyRequired) =>
        IsEnoughMoney(manager, moneyValue.Type, moneyValue.Value, out moneyRequired);

    /// <param name="resourcesRequired">Every currency that falls short, with the missing amount; null if the player has enough.</param>
    public static bool IsEnoughMoney(
        ISharedModelManager manager, MoneyBatch price, [NotNullWhen(false)] out List<MoneyValue>? resourcesRequired)
    {
        resourcesRequired = null;
        foreach (var money in price.Values.Values)
            if (!IsEnoughMoney(manager, money, out int missing))
                (resourcesRequired ??= []).Add(new MoneyValue(money.link, missing));
        return resourcesRequired is null;
    }

    public static bool IsEnoughMoney(ISharedModelManager manager, MoneyBatch moneyValue) =>
        IsEnoughMoney(manager, moneyValue, out List<MoneyValue>? _);

    public static bool IsEnoughMoney(ISharedModelManager manager, MoneyBatch price, out MoneyBatch moneyBatchRequired)
    {
        var isEnough = IsEnoughMoney(manager, price, out List<MoneyValue>? missing);
        moneyBatchRequired = new MoneyBatch(missing ?? []);
        return isEnough;
    }

    /// <summary>Abbreviates a number for on-screen counters, such as "12.3K", in the device's number format.</summary>
    public static string FormatNumber(long num) => num switch
    {
        >= 1_000_000 => Localisation.InDeviceFormat(Math.Truncate(num / 100_000d) / 10, "G") + "M",
        >= 1_000 => Localisation.InDeviceFormat(Math.Truncate(num / 100d) / 10, "G") + "K",
        _ => Localisation.InDeviceFormat(num, "#,0"),
    };
}
