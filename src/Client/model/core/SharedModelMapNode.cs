namespace SharedModel;

/// <summary>Finds a record whose class is known only at run time.</summary>
internal interface ISharedModelMap
{
    AbstractSharedModel? Find(string key);
}

/// <summary>
/// All records of one model by their keys. Additions and removals are recorded like field writes; where writing is not allowed, the map stays
/// as it is.
/// </summary>
public abstract class SharedModelMapNode<T> : ReactiveDictionary<string, T>, ISharedModelNode, ISharedModelMap
    where T : BaseSharedModel
{
    /// <summary>Always -1: the map has no type id of its own, and each record carries its model's.</summary>
    public int TypeId => -1;

    public UpdateMessageRecorder? Recorder { get; set; }

    public Type ModelType => typeof(T);

    public override T this[string key]
    {
        get => base[key];
        set
        {
            Recorder?.Validate(value);
            value.Recorder = Recorder;
            base[key] = value;
            Recorder?.Add(value);
        }
    }

    public IEnumerable<AbstractSharedModel> GetObjects() => Values;

    public override void Add(string key, T value)
    {
        Recorder?.Validate(value);
        value.Recorder = Recorder;
        base.Add(key, value);
        Recorder?.Add(value);
    }

    public override bool Remove(string key)
    {
        if (!TryGetValue(key, out var value))
            return false;
        Recorder?.Validate(value);
        if (!base.Remove(key))
            return false;
        Recorder?.Remove(value);
        return true;
    }

    public override void Add(KeyValuePair<string, T> item) => Add(item.Key, item.Value);

    public override bool Remove(KeyValuePair<string, T> item) => Contains(item) && Remove(item.Key);

    public override void Clear()
    {
        foreach (var key in Keys.ToArray())
            Remove(key);
    }

    /// <summary>Returns the record with this key, creating and adding it if it is missing. The creator's writes are not recorded.</summary>
    public T GetOrAddNew(string key, Func<string, T> creator)
    {
        if (TryGetValue(key, out var value))
            return value;
        value = creator(key);
        Add(key, value);
        return value;
    }

    AbstractSharedModel? ISharedModelMap.Find(string key) => TryGetValue(key, out var value) ? value : null;
}
