namespace SharedModel;

/// <summary>Identifies a record of the state.</summary>
/// <param name="nodeId">Null for a singleton record.</param>
public readonly record struct UpdateBitKey(int nodeTypeId, string? nodeId)
{
    public override string ToString() => $"nodeTypeId: {nodeTypeId}, nodeId: {nodeId}";
}

/// <summary>How a command has changed one record.</summary>
public enum UpdateBitState
{
    Same = 0,
    Modified = 1,
    Removed = 2,

    /// <summary>The record was replaced by another with the same key.</summary>
    Rewrite = 3,
}

/// <summary>The changes that a command has made to one record.</summary>
public sealed class UpdateBit
{
    /// <summary>The last value written to each field, by field id.</summary>
    public readonly OrderedDictionary<int, UpdateMessageField> fields = [];

    /// <summary>The diff, built from the other fields when the command ends. Null for a removed record.</summary>
    public SharedModelMessage? message;
    public UpdateBitState state;
    public AbstractSharedModel model = null!;

    public UpdateMessageField GetField(int fieldId)
    {
        if (!fields.TryGetValue(fieldId, out var field))
            fields.Add(fieldId, field = new UpdateMessageField());
        return field;
    }

    public override string ToString() => $"state: {state}\nmessage: {message}";
}
