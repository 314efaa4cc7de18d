/*
 * Forwards each operation to a wrapped ordered dictionary, so a derived class can override one and
 * call the base for the storage. The public members do not call one another: an override of Add
 * for a key and value is not reached from the indexer or from Add for a pair, and each needs its
 * own override. Only the non-generic enumerator goes through another member, the generic one.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

/// <summary>A dictionary to derive from: every operation can be overridden. Keeps the order of insertion.</summary>
public class VirtualDictionary<TKey, TValue> : IDictionary<TKey, TValue> where TKey : notnull
{
    private readonly IDictionary<TKey, TValue> wrappedDictionary;

    public VirtualDictionary() => wrappedDictionary = new OrderedDictionary<TKey, TValue>();

    public VirtualDictionary(int capacity) => wrappedDictionary = new OrderedDictionary<TKey, TValue>(capacity);

    public VirtualDictionary(IEqualityComparer<TKey> comparer) =>
        wrappedDictionary = new OrderedDictionary<TKey, TValue>(comparer);

    public VirtualDictionary(int capacity, IEqualityComparer<TKey> comparer) =>
        wrappedDictionary = new OrderedDictionary<TKey, TValue>(capacity, comparer);

    /// <summary>
    /// The entries are copied straight into the wrapped dictionary, so an override of Add does not
    /// see them.
    /// </summary>
    public VirtualDictionary(IDictionary<TKey, TValue> dictionary) =>
        wrappedDictionary = new OrderedDictionary<TKey, TValue>(dictionary);

    public VirtualDictionary(IDictionary<TKey, TValue> dictionary, IEqualityComparer<TKey> comparer) =>
        wrappedDictionary = new OrderedDictionary<TKey, TValue>(dictionary, comparer);

    public virtual ICollection<TKey> Keys => wrappedDictionary.Keys;

    public virtual ICollection<TValue> Values => wrappedDictionary.Values;

    public virtual int Count => wrappedDictionary.Count;

    public virtual bool IsReadOnly => wrappedDictionary.IsReadOnly;

    public virtual TValue this[TKey key]
    {
        get => wrappedDictionary[key];
        // A new key goes to the end; an existing one keeps its place and gets the new value.
        set => wrappedDictionary[key] = value;
    }

    public virtual bool ContainsKey(TKey key) => wrappedDictionary.ContainsKey(key);

    /// <summary>
    /// Throws when the key exists, unlike the indexer.
    /// </summary>
    public virtual void Add(TKey key, TValue value) => wrappedDictionary.Add(key, value);

    public virtual bool Remove(TKey key) => wrappedDictionary.Remove(key);

    public virtual bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) =>
        wrappedDictionary.TryGetValue(key, out value);

    public virtual void Add(KeyValuePair<TKey, TValue> item) => wrappedDictionary.Add(item);

    public virtual void Clear() => wrappedDictionary.Clear();

    public virtual bool Contains(KeyValuePair<TKey, TValue> item) => wrappedDictionary.Contains(item);

    public virtual void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) =>
        wrappedDictionary.CopyTo(array, arrayIndex);

    /// <summary>
    /// Removes only when key and value both match: with (a, 1) stored, removing (a, 2) returns
    /// false and changes nothing.
    /// </summary>
    public virtual bool Remove(KeyValuePair<TKey, TValue> item) => wrappedDictionary.Remove(item);

    /// <summary>
    /// Adding or removing entries while enumerating makes the next step throw, so loop over a copy
    /// if the body may change the map.
    /// </summary>
    public virtual IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => wrappedDictionary.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
