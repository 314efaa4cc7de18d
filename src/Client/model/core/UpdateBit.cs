namespace SharedModel;

/// <summary>Identifies a record of the state.</summary>
/// <param name="nodeId">None for a record that exists once.</param>
public readonly record struct UpdateBitKey(int nodeTypeId, string? nodeId)
{
    public override string ToString() => $"nodeTypeId: {nodeTypeId}, nodeId: {nodeId}";
}

public enum UpdateBitState
{
    Same = 0,
    Modified = 1,
    Removed = 2,

    /// <summary>Another record took the place under the same key.</summary>
    Rewrite = 3,
}

/// <summary>What a command has done to one record.</summary>
public sealed class UpdateBit
{
    /// <summary>The last value written to each field, by field id.</summary>
    public readonly OrderedDictionary<int, UpdateMessageField> fields = [];

    /// <summary>Made from the rest when the command ends; none for a removed record.</summary>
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
