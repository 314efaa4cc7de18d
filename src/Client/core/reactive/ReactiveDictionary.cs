using SharedObjectExtension;

public delegate void DictionaryModifiedDelegate<V>(V value, bool removed);

/// <summary>
/// An observable dictionary: notifies its handlers of each value that is added or removed by key. Replacing a value, adding or removing a
/// pair, and clearing raise nothing.
/// </summary>
public class ReactiveDictionary<K, V> : VirtualDictionary<K, V> where K : notnull
{
    /// <summary>Raised when a value is added or removed. An exception from a handler skips the rest and reaches whoever changed the map.</summary>
    public event DictionaryModifiedDelegate<V>? ModifiedEvent;

    public override V this[K key]
    {
        get => base[key];
        set
        {
            var isNew = !ContainsKey(key);
            base[key] = value;
            if (isNew)
                ModifiedEvent?.Invoke(value, false);
        }
    }

    public override void Add(K key, V value)
    {
        base.Add(key, value);
        ModifiedEvent?.Invoke(value, false);
    }

    public override bool Remove(K key)
    {
        if (!TryGetValue(key, out var value) || !base.Remove(key))
            return false;
        ModifiedEvent?.Invoke(value, true);
        return true;
    }

    /// <summary>
    /// Calls the handler for each existing value, and then for each one added or removed, until the result is disposed. A handler that
    /// changes the map during the first round may miss a value that it replaces, and hear twice of one that it removes and adds again.
    /// </summary>
    /// <param name="skipIteration">Leave out the values that are there.</param>
    public IDisposable ManageNowAndNew(DictionaryModifiedDelegate<V> manager, bool skipIteration = false)
    {
        ModifiedEvent += manager;
        if (!skipIteration)
        {
            // A value that went meanwhile was announced as removed, and must not follow as present.
            foreach (var (key, value) in this.ToArray())
                if (TryGetValue(key, out var current) && EqualityComparer<V>.Default.Equals(current, value))
                    manager(value, false);
        }

        return new DisposableAction(() => ModifiedEvent -= manager);
    }
}
