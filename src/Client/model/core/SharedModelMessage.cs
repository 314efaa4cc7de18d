namespace SharedModel;

/// <summary>
/// A copy of one record, or of some of its fields: what a command has changed, and what the save file holds. Its public members are those of
/// the file. Messages are pooled, see <see cref="SharedModelMessagePool"/>.
/// </summary>
public class SharedModelMessage : IEquatable<SharedModelMessage>
{
    /// <summary>The record's key; null for a singleton record.</summary>
    public string? Id;

    [NonSerialized] public ISharedModelMessagePool? cachedPool;
    [NonSerialized] public SharedCommand.IBaseSharedCommand? cachedCommand;

    /// <summary>Where <see cref="Write"/> finds the record.</summary>
    [NonSerialized] public ISharedModelManager? manager;

    public string Name => nameof(SharedModelMessage);

    public virtual bool Equals(SharedModelMessage? other) => ReferenceEquals(this, other);

    public virtual void AppendTo(SharedModelMessage adoptive) => throw new NotImplementedException();

    public virtual void Adopt() => throw new NotImplementedException();

    /// <summary>Clears the message and returns it to its pool.</summary>
    public virtual void Reset()
    {
    }

    public virtual SharedModelMessage Root() => this;

    /// <summary>Copies all fields from a record.</summary>
    public virtual void Read(AbstractSharedModel? model)
    {
    }

    /// <summary>Writes the fields that the message holds into its record, which is created if it is missing.</summary>
    public virtual void Write() => throw new NotImplementedException();

    public virtual void SetField(int fieldId, UpdateMessageField data) => throw new NotImplementedException();

    public virtual void SetNode(int fieldId, string id, SharedModelMessage message) => throw new NotImplementedException();

    protected static bool HasValue(int? value) => value is not (null or 0);

    protected static bool HasValue(long? value) => value is not (null or 0);

    protected static bool HasValue(bool? value) => value is true;

    protected static bool HasValue(string? value) => value is not null;

    protected static bool MergeError(object other, string error)
    {
        Exc.Report(ExcMap.RUNTIME_ERROR, $"Unable to merge {other.GetType().Name}: {error}");
        return false;
    }

    protected static bool False() => false;
}

/// <summary>A message that holds other messages by key.</summary>
public class SharedModelMapMessage<T> : SharedModelMessage
{
    public Dictionary<string, T>? Map;
}
