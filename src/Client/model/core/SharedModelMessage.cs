namespace SharedModel;

/// <summary>
/// A copy of one record, or of some of its fields: what a command has changed, and what the save file holds. Its public
/// members are those of the file. Messages are reused, see <see cref="SharedModelMessagePool"/>.
/// </summary>
public class SharedModelMessage : IEquatable<SharedModelMessage>
{
    /// <summary>The record's key; none for a record that exists once.</summary>
    public string? Id;

    [NonSerialized] public ISharedModelMessagePool? cachedPool;
    [NonSerialized] public SharedCommand.IBaseSharedCommand? cachedCommand;

    /// <summary>Where <see cref="Write"/> finds the record.</summary>
    [NonSerialized] public ISharedModelManager? manager;

    public string Name => nameof(SharedModelMessage);

    public virtual bool Equals(SharedModelMessage? other) => ReferenceEquals(this, other);

    public virtual void AppendTo(SharedModelMessage adoptive) => throw new NotImplementedException();

    public virtual void Adopt() => throw new NotImplementedException();

    /// <summary>Empties the message and gives it back to its pool.</summary>
    public virtual void Reset()
    {
    }

    public virtual SharedModelMessage Root() => this;

    /// <summary>Takes over all fields of a record.</summary>
    public virtual void Read(AbstractSharedModel? model)
    {
    }

    /// <summary>Writes the fields that the message holds into its record, which is made when it is missing.</summary>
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

/// <summary>A message that carries others by key.</summary>
public class SharedModelMapMessage<T> : SharedModelMessage
{
    public Dictionary<string, T>? Map;
}
