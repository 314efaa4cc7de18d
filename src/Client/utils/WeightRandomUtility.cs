public interface IReliableWeightable
{
    ReliableFloat WeightValue { get; }
}

/// <summary>Weighted random selection, from a random value between 0 and 1 that the caller supplies. Not reentrant.</summary>
public sealed class WeightRandomUtility
{
    private readonly List<(int Index, ReliableFloat Weight)> cache_ = [];

    /// <summary>Returns the picked index, or -1 for an empty list. Items without weight are picked only if none has any.</summary>
    public int GetRandomIndex<T>(IReadOnlyList<T> list, ReliableFloat lerp) where T : IReliableWeightable
    {
        if (list.Count < 2)
            return list.Count - 1;

        cache_.Clear();
        var total = ReliableFloat.zero;
        for (var i = 0; i < list.Count; i++)
        {
            var weight = list[i].WeightValue;
            if (weight <= ReliableFloat.zero)
                continue;
            cache_.Add((i, weight));
            total += weight;
        }

        if (cache_.Count == 0)
            return lerp == ReliableFloat.one ? list.Count - 1 : (lerp * new ReliableFloat(list.Count)).ResultInt;

        var threshold = lerp * total;
        var sum = ReliableFloat.zero;
        foreach (var (index, weight) in cache_)
        {
            sum += weight;
            if (sum > threshold)
                return index;
        }

        return cache_[^1].Index;
    }

    public T? GetRandom<T>(IReadOnlyList<T> list, ReliableFloat lerp) where T : IReliableWeightable
    {
        var index = GetRandomIndex(list, lerp);
        return index < 0 ? default : list[index];
    }
}
