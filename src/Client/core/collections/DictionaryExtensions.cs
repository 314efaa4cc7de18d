/*
 * Extends Dictionary with get-or-create, conditional removal, summing and copying to arrays. The
 * removals work in two passes, first collecting the matching keys in a list and then removing
 * them, so the dictionary is not changed by the loop that enumerates it. The caller supplies that
 * list, or an overload borrows one from the pool in KeyLists and gives it back, emptied, in a
 * finally block.
 */
using Zeltrove;

namespace ObrelEngine.Utils;

public static class DictionaryExtensions
{
    /// <summary>Returns the value under the key, creating and storing it when it is missing.</summary>
    public static TValue GetOrSet<TKey, TValue>(this Dictionary<TKey, TValue> dictionary, TKey key)
        where TKey : notnull where TValue : new()
    {
        if (!dictionary.TryGetValue(key, out var value))
            dictionary.Add(key, value = new TValue());
        return value;
    }

    /// <param name="activator">Creates a missing value; pass a cached delegate to avoid allocations.</param>
    public static TValue GetOrSetNonAlloc<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, TKey key, Func<TValue> activator) where TKey : notnull
    {
        // The activator is called before Add, so nothing is stored if it throws. If it stores the
        // same key itself, Add throws an ArgumentException.
        if (!dictionary.TryGetValue(key, out var value))
            dictionary.Add(key, value = activator());
        return value;
    }

    /// <summary>Removes every entry whose value the predicate selects; the keys are collected in <paramref name="cache"/>.</summary>
    public static void IterateAndRemoveByValue<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, List<TKey> cache, Predicate<TValue> checkIfRemove) where TKey : notnull
    {
        // Keys left over from an earlier use would be removed as well, because the second loop
        // does not ask the predicate again.
        cache.Clear();
        try
        {
            // A predicate that throws here ends the call before any entry has been removed.
            foreach (var (key, value) in dictionary)
                if (checkIfRemove(value))
                    cache.Add(key);
            foreach (var key in cache)
                dictionary.Remove(key);
        }
        finally
        {
            // Runs after an exception too, so the list holds on to no keys, and the overload that
            // borrows it can return it empty.
            cache.Clear();
        }
    }

    /// <summary>Removes every entry whose key the predicate selects; the keys are collected in <paramref name="cache"/>.</summary>
    public static void IterateAndRemoveByKey<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, List<TKey> cache, Predicate<TKey> checkIfRemoveByKey) where TKey : notnull
    {
        cache.Clear();
        try
        {
            // Only the keys are tested here; the collecting and the clearing follow the removal by
            // value.
            foreach (var key in dictionary.Keys)
                if (checkIfRemoveByKey(key))
                    cache.Add(key);
            foreach (var key in cache)
                dictionary.Remove(key);
        }
        finally
        {
            cache.Clear();
        }
    }

    public static void IterateAndRemoveByValue<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, Predicate<TValue> checkIfRemove) where TKey : notnull
    {
        var cache = KeyLists<TKey>.Pool.Get();
        try
        {
            // Clears the list itself on every way out, which is why the finally block below only
            // releases it.
            dictionary.IterateAndRemoveByValue(cache, checkIfRemove);
        }
        finally
        {
            KeyLists<TKey>.Pool.Release(cache);
        }
    }

    public static void IterateAndRemoveByKey<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, Predicate<TKey> checkIfRemoveByKey) where TKey : notnull
    {
        var cache = KeyLists<TKey>.Pool.Get();
        try
        {
            dictionary.IterateAndRemoveByKey(cache, checkIfRemoveByKey);
        }
        finally
        {
            KeyLists<TKey>.Pool.Release(cache);
        }
    }

    /// <summary>Leaves the removal of the selected entries to <paramref name="remove"/>, which is called after the iteration.</summary>
    public static void IterateAndRemoveByValue<TKey, TValue>(
        this Dictionary<TKey, TValue> dictionary, Predicate<TValue> checkIfRemove, Action<TKey> remove) where TKey : notnull
    {
        var cache = KeyLists<TKey>.Pool.Get();
        try
        {
            foreach (var (key, value) in dictionary)
                if (checkIfRemove(value))
                    cache.Add(key);
            // The loop runs over the collected keys, so the callback is free to change the
            // dictionary. Nothing is removed here otherwise, and an exception from the callback
            // skips the remaining keys.
            foreach (var key in cache)
                remove(key);
        }
        finally
        {
            cache.Clear();
            KeyLists<TKey>.Pool.Release(cache);
        }
    }

    /// <summary>
    /// A missing key counts as 0: appending 5 and then -2 stores 5 and then 3. A sum of 0 keeps its
    /// entry, and an overflow wraps around instead of throwing.
    /// </summary>
    public static void AppendValue<TKey>(this Dictionary<TKey, int> dictionary, TKey key, int value) where TKey : notnull =>
        dictionary[key] = unchecked(dictionary.GetValueOrDefault(key) + value);

    public static void DisposeAndClear<TKey, TValue>(this Dictionary<TKey, TValue> dictionary)
        where TKey : notnull where TValue : IDisposable
    {
        // Disposal comes first because Clear drops the references. A value stored under two keys
        // is disposed twice.
        foreach (var value in dictionary.Values)
            value.Dispose();
        dictionary.Clear();
    }

    public static TResultElement[] ExtractArray<TKeyElement, TValueElement, TResultElement>(
        this Dictionary<TKeyElement, TValueElement> dictionary, Func<TValueElement, TResultElement> exctractor)
        where TKeyElement : notnull
    {
        // Sized to the entry count, so the loop fills every slot in enumeration order; an empty
        // dictionary gives an empty array.
        var results = new TResultElement[dictionary.Count];
        var index = 0;
        foreach (var value in dictionary.Values)
            results[index++] = exctractor(value);
        return results;
    }

    public static TValue[] FilterValues<TKey, TValue>(this Dictionary<TKey, TValue> dictionary, Predicate<TValue> compare)
        where TKey : notnull => [.. dictionary.Values.Where(value => compare(value))];

    /// <summary>One pool for each key type, so that number keys are not boxed.</summary>
    private static class KeyLists<TKey>
    {
        /// <summary>
        /// A static field of a generic class exists once per type argument, so dictionaries with
        /// the same key type share this pool whatever their value type.
        /// </summary>
        public static readonly AutoObjectPool<List<TKey>> Pool = new();
    }
}
