namespace SharedModel;

/// <summary>The changes recorded since the last command that did not throw.</summary>
public sealed class UpdateMessageRecorderModel
{
    public readonly List<KeyValuePair<UpdateBitKey, UpdateBit>> bitsList = [];
    public readonly OrderedDictionary<UpdateBitKey, UpdateBit> bitsMap = [];

    /// <summary>Every single write in order, for the events.</summary>
    public List<UpdateMessageField> reaction = [];
    public SharedModelMessage? diff;
}
