using System.Collections;
using MoneyContent;

namespace MoneySharedLogic;

/// <summary>Amounts of several currencies: a price, a reward, or what is missing. Only positive amounts can be added.</summary>
public sealed class MoneyBatch : IEnumerable<MoneyValue>
{
    /// <summary>The amounts by currency id, in insertion order.</summary>
    public readonly OrderedDictionary<int, MoneyValue> Values;

    public MoneyBatch() => Values = [];

    public MoneyBatch(int capacity) => Values = new OrderedDictionary<int, MoneyValue>(capacity);

    public MoneyBatch(IReadOnlyCollection<MoneyValue> values)
        : this(values.Count)
    {
        foreach (var money in values)
            Add(money);
    }

    public MoneyBatch(MoneyBatchEntry? entry)
        : this()
    {
        foreach (var element in entry?.Element.Items ?? [])
            Add(element.Money, element.Amount);
    }

    public MoneyBatch(CachedContentLink<MoneyEntry> type, int amount)
        : this() => Add(type, amount);

    /// <summary>The new total of the currency that was added last.</summary>
    public MoneyValue LastValue { get; set; }

    public int Count => Values.Count;

    public bool IsEmpty => Count == 0;

    public bool HasValues => Count > 0;

    public MoneyValue this[int type] => Values[type];

    public static MoneyBatch operator *(MoneyBatch batch, int k)
    {
        var product = new MoneyBatch(batch.Count);
        foreach (var money in batch.Values.Values)
            product.Add(money * k);
        return product;
    }

    /// <summary>Adds an amount. Ignores amounts of 0 or less, and currencies that are not in the content.</summary>
    public void Add(CachedContentLink<MoneyEntry> type, int amount)
    {
        if (amount <= 0 || type.IsNull)
            return;
        if (Values.TryGetValue(type.Id, out var money))
            money.Add(amount);
        else
            money = new MoneyValue(type, amount);
        Values[type.Id] = LastValue = money;
    }

    public void Add(MoneyValue money) => Add(money.link, money.Value);

    public void Add(MoneyBatch? batch)
    {
        foreach (var money in batch?.Values.Values.ToArray() ?? [])
            Add(money);
    }

    /// <summary>Multiplies one currency's amount, rounding down. May leave an amount of 0.</summary>
    public void Multiply(CachedContentLink<MoneyEntry> type, float multiplier)
    {
        if (multiplier < 0 || type.IsNull || !Values.TryGetValue(type.Id, out var money))
            return;
        money.Multiply(multiplier);
        Values[type.Id] = money;
    }

    public bool Remove(int type) => Values.Remove(type);

    public IEnumerator<MoneyValue> GetEnumerator()
    {
        foreach (var money in Values.Values)
            yield return money;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
