/// <summary>Picks indices by whole-number weights.</summary>
public sealed class XorWeightRandom(XorRandom random, int capacity)
{
    /// <summary>
    /// Indices follow the order of the AddWeight calls, so a list given to GetRandomValue must have
    /// that same order.
    /// </summary>
    private readonly XorRandom xorRandom_ = random;
    private readonly List<int> weights_ = new(capacity);
    private int totalWeight_;

    public void AddWeight(int weight)
    {
        weights_.Add(weight);
        totalWeight_ += weight;
    }

    public int GetRandomIndex()
    {
        // Weights 2, 0 and 3 draw from 0 to 4: 0 and 1 pick index 0, 2 to 4 pick index 2.
        var drawn = xorRandom_.Range(totalWeight_);
        var sum = 0;
        for (var i = 0; i < weights_.Count; i++)
        {
            sum += weights_[i];
            if (sum > drawn)
                return i;
        }

        return 0;
    }

    public T GetRandomValue<T>(IReadOnlyList<T> list) => list[GetRandomIndex()];
}
