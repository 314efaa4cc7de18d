namespace ObrelEngine.Utils;

public static class ListExtensions
{
    /// <summary>The first element, or the type's default when there is none.</summary>
    public static T? First<T>(this List<T>? list) => list is { Count: > 0 } ? list[0] : default;

    public static void AddRange<T>(this List<T> list, T[] items) => list.AddRange((IEnumerable<T>)items);

    public static T? GetSafe<T>(this IList<T>? list, int index, T? defaultValue = default) =>
        list is not null && index >= 0 && index < list.Count ? list[index] : defaultValue;

    /// <summary>The element at the index, which is clamped to the list.</summary>
    public static T? GetClamped<T>(this IList<T>? list, int index, T? defaultValue = default) =>
        list is { Count: > 0 } ? list[Math.Clamp(index, 0, list.Count - 1)] : defaultValue;

    public static T GetRandomValue<T>(this List<T> list) => list[RandomSource.Global.Next(list.Count)];

    /// <summary>
    /// A random number of random elements: at least one, and fewer than <paramref name="maxCount"/>, which is the
    /// list's length when it is 0.
    /// </summary>
    public static List<T> GetRandomValues<T>(this List<T> list, int maxCount, bool allowDuplicates)
    {
        if (maxCount == 0)
            maxCount = list.Count;
        var count = maxCount == 1 ? 1 : RandomSource.Global.Next(1, maxCount);
        if (!allowDuplicates)
            return list.ShuffleCopy().GetRange(0, count);

        var values = new List<T>(count);
        for (var i = 0; i < count; i++)
            values.Add(list.GetRandomValue());
        return values;
    }

    public static void Shuffle<T>(this List<T> list)
    {
        for (var end = list.Count - 1; end > 0; end--)
        {
            var other = RandomSource.Global.Next(end + 1);
            (list[end], list[other]) = (list[other], list[end]);
        }
    }

    public static List<T> ShuffleCopy<T>(this List<T> list)
    {
        var copy = new List<T>(list);
        copy.Shuffle();
        return copy;
    }

    /// <summary>Removes the elements that match, testing from the last to the first.</summary>
    public static void IterateAndRemove<T>(this IList<T> list, Predicate<T> checkIfRemove)
    {
        for (var i = list.Count - 1; i >= 0; i--)
            if (checkIfRemove(list[i]))
                list.RemoveAt(i);
    }

    /// <summary>Removes the elements that match, testing from the first to the last.</summary>
    public static void IterateAndRemoveSorted<T>(this List<T> list, Predicate<T> checkIfRemove)
    {
        for (var i = 0; i < list.Count;)
        {
            if (checkIfRemove(list[i]))
                list.RemoveAt(i);
            else
                i++;
        }
    }

    public static List<List<T>> SplitIntoChunks<T>(this List<T> items, int chunkSize)
    {
        var chunks = new List<List<T>>();
        for (var start = 0; start < items.Count; start += chunkSize)
            chunks.Add(items.GetRange(start, Math.Min(chunkSize, items.Count - start)));
        return chunks;
    }

    /// <summary>
    /// Sorts the list, or a copy, and fills a dictionary from it in that order. Returns null for an empty list. An exception from <paramref
    /// name="adder"/> is reported, and the next element follows.
    /// </summary>
    public static Dictionary<TKey, TValue>? GetSortedDict<TKey, TValue>(
        this List<TValue>? list, Action<Dictionary<TKey, TValue>, TValue> adder, IComparer<TValue> comparer, bool copyList)
        where TKey : notnull
    {
        if (list is null || list.Count == 0)
            return null;
        ArgumentNullException.ThrowIfNull(adder);
        var sorted = copyList ? [.. list] : list;
        sorted.StableSort(comparer.Compare);
        var dictionary = new Dictionary<TKey, TValue>(sorted.Count);
        foreach (var element in sorted)
            adder.SafeInvoke(dictionary, element);
        return dictionary;
    }

    /// <summary>A type's name without the back-quote and number of its parameters.</summary>
    public static string GetNameWithoutGenericArity(this Type t) => t.Name.Split('`')[0];
}
