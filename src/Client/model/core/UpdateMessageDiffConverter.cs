/*
 * Builds a message for each changed record, choosing by the bit's state between the written fields
 * and the whole record. GetDiff walks the bits in the order in which their records were first
 * touched, lists the converted ones for later cleanup and caches the result in the shared model.
 * Until that cache is cleared, later writes do not enter the diff.
 */
namespace SharedModel;

/// <summary>Turns what was recorded into messages.</summary>
public sealed class UpdateMessageDiffConverter(UpdateMessageRecorderModel model)
{
    public ISharedModelMessagePool pool = null!;

    private readonly UpdateMessageRecorderModel model_ = model;

    /// <summary>Returns the command's diff: the message of the first changed record that has one. Messages do not nest.</summary>
    public SharedModelMessage GetDiff<T>() where T : SharedModelMessage, new()
    {
        if (model_.diff is not null)
            return model_.diff;
        if (model_.bitsMap.Count == 0)
            return pool.Get<T>();

        foreach (var pair in model_.bitsMap)
        {
            if (!TryConvertToMessage(pair))
                continue;
            model_.bitsList.Add(pair);
            // With A removed and then B and C modified, the list gets three entries, but the diff
            // is B's message, because A has none.
            model_.diff ??= pair.Value.message;
        }

        return model_.diff ??= pool.Get<T>();
    }

    public bool TryConvertToMessage(KeyValuePair<UpdateBitKey, UpdateBit> pair)
    {
        var (key, bit) = pair;
        switch (bit.state)
        {
            case UpdateBitState.Removed:
                bit.message = null;
                return true;
            case UpdateBitState.Rewrite:
                bit.message = MessageOf(key);
                bit.message.Read(bit.model);
                return true;
            case UpdateBitState.Modified:
                bit.message = MessageOf(key);
                foreach (var (fieldId, field) in bit.fields)
                    bit.message.SetField(fieldId, field);
                return true;
            default:
                return false;
        }
    }

    private SharedModelMessage MessageOf(UpdateBitKey key) => pool.Get(SharedLogicTypesMap.GetMessageType(key.nodeTypeId), key.nodeId);
}
