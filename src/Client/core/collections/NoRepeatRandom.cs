/// <summary>An item of a <see cref="NoRepeatRandom"/>, which counts how often it was picked.</summary>
public interface IRandomUseItem
{
    int RandomUseCount { get; set; }
}

/// <summary>A random picker that limits repeats: it skips an item that was picked a given number of times, until all have been.</summary>
public abstract class NoRepeatRandom(int maxRandomPlaysCount)
{
    private readonly List<IRandomUseItem> cache_ = [];

    protected abstract int Length { get; }

    /// <param name="queueMode">Take the first candidate instead of a random one.</param>
    public IRandomUseItem GetRandomItem(bool queueMode)
    {
        cache_.Clear();
        for (var i = 0; i < Length; i++)
            if (GetItem(i).RandomUseCount < maxRandomPlaysCount)
                cache_.Add(GetItem(i));

        if (cache_.Count == 0)
        {
            for (var i = 0; i < Length; i++)
            {
                GetItem(i).RandomUseCount = 0;
                cache_.Add(GetItem(i));
            }
        }

        var item = cache_[queueMode || cache_.Count == 1 ? 0 : RandomSource.Global.Next(cache_.Count)];
        item.RandomUseCount++;
        return item;
    }

    protected abstract IRandomUseItem GetItem(int i);
}

public sealed class NoRepeatRandom<T>(int maxRandomPlaysCount) : NoRepeatRandom(maxRandomPlaysCount)
    where T : class, IRandomUseItem
{
    private T[]? items_;

    protected override int Length => items_?.Length ?? 0;

    /// <summary>Sets the items to pick from. Their use counts stay as they are.</summary>
    public void Set(T[] items) => items_ = items;

    public new T GetRandomItem(bool queueMode) => (T)base.GetRandomItem(queueMode);

    public void Reset()
    {
        foreach (var item in items_!)
            item.RandomUseCount = 0;
    }

    protected override IRandomUseItem GetItem(int i) => items_![i];
}
