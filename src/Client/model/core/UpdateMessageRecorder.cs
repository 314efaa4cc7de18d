/*
 * Tracks writes in two forms: one bit per record with the last value of each field, for the diff,
 * and a list of single writes, for the events. Each Add first passes IsRecorded, which rejects
 * forbidden writes and skips those that need no record. Diff then has the converter turn the bits
 * into messages, InvokeReaction ends recording and replays the list, and Reset empties the state
 * that recorder and converter share. Init must supply the pool before Diff is read.
 */
using System.Text;

namespace SharedModel;

public interface IDiffRecorder
{
    void Add(object value);

    void Remove(object value);
}

/// <summary>
/// Intercepts every write to the player's state. During a command it records the writes, and afterwards raises their change events in order.
/// Outside a command it throws.
/// </summary>
public sealed class UpdateMessageRecorder : IDiffRecorder
{
    /// <summary>
    /// While false, single writes are not kept and InvokeReaction raises nothing; the diff is
    /// recorded all the same.
    /// </summary>
    public bool saveReaction;

    /// <summary>True while a command runs.</summary>
    public bool activated;

    private readonly UpdateMessageRecorderModel model_ = new();
    private readonly UpdateMessageDiffConverter converter_;

    public UpdateMessageRecorder() => converter_ = new UpdateMessageDiffConverter(model_);

    public bool Disposed => false;

    /// <summary>
    /// Built on the first read and cached once a record has been touched, so read it after the
    /// command's last write.
    /// </summary>
    public SharedModelMessage Diff => converter_.GetDiff<SharedModelMessage>();

    public void Init(ISharedModelMessagePool pool) => converter_.pool = pool;

    public void Add(AbstractSharedModel node, int fieldId, double value, double previous)
    {
        if (IsRecorded(node))
        {
            GetField(node, fieldId).Set(value);
            // The diff keeps only the last value, the events keep each step: writing 7 and then 9
            // over 5 leaves 9 in the bit, but two entries, 5 to 7 and 7 to 9.
            if (GetReaction(node, fieldId) is { } reaction)
                (reaction.doubleValue, reaction.previous.doubleValue) = (value, previous);
        }
    }

    public void Add(AbstractSharedModel node, int fieldId, bool value, bool previous)
    {
        if (IsRecorded(node))
        {
            GetField(node, fieldId).Set(value);
            if (GetReaction(node, fieldId) is { } reaction)
                (reaction.boolValue, reaction.previous.boolValue) = (value, previous);
        }
    }

    public void Add(AbstractSharedModel node, int fieldId, int value, int previous)
    {
        if (IsRecorded(node))
        {
            GetField(node, fieldId).Set(value);
            if (GetReaction(node, fieldId) is { } reaction)
                (reaction.intValue, reaction.previous.intValue) = (value, previous);
        }
    }

    public void Add(AbstractSharedModel node, int fieldId, string? value, string? previous)
    {
        if (IsRecorded(node))
        {
            GetField(node, fieldId).Set(value);
            if (GetReaction(node, fieldId) is { } reaction)
                (reaction.stringValue, reaction.previous.stringValue) = (value, previous);
        }
    }

    public void Add(AbstractSharedModel node, int fieldId, long value, long previous)
    {
        if (IsRecorded(node))
        {
            GetField(node, fieldId).Set(value);
            if (GetReaction(node, fieldId) is { } reaction)
                (reaction.longValue, reaction.previous.longValue) = (value, previous);
        }
    }

    /// <summary>Records that a record was added to its map.</summary>
    public void Add(AbstractSharedModel node)
    {
        if (!IsRecorded(node))
            return;
        var bit = GetNode(node);
        // The state must be worked out before the model is replaced, because GetState compares the
        // node with the bit's old model.
        bit.state = GetState(node, bit);
        bit.model = node;
    }

    /// <summary>Records that a record was removed from its map.</summary>
    public void Remove(AbstractSharedModel node)
    {
        if (!IsRecorded(node))
            return;
        var bit = GetNode(node);
        bit.model = node;
        bit.state = UpdateBitState.Removed;
    }

    void IDiffRecorder.Add(object value) => Add((AbstractSharedModel)value);

    void IDiffRecorder.Remove(object value) => Remove((AbstractSharedModel)value);

    /// <exception cref="InvalidOperationException">The record is written outside a command.</exception>
    public void Validate(AbstractSharedModel node)
    {
        if (!AbstractSharedModel.allWritable && !activated && !node.Utility)
            throw new InvalidOperationException("only modify model in shared commands!");
    }

    /// <summary>
    /// Raises the change events of all writes. The recorder is off by then: a handler that writes fails without affecting the others, and any
    /// command that it adds runs later.
    /// </summary>
    public void InvokeReaction(bool silent)
    {
        activated = false;
        if (!saveReaction)
            return;
        var writes = model_.reaction;
        // The list is swapped before the loop, so a Reset during a handler cannot change the list
        // being walked.
        model_.reaction = [];
        var text = silent ? null : new StringBuilder();
        foreach (var write in writes)
        {
            write.model.Invoke(write);
            text?.Append(write).Append('\n');
        }

        if (text is { Length: > 0 })
            Log.Info("{0}", text);
    }

    /// <summary>Returns all messages to the pool, except the command's own diff.</summary>
    public void Clear()
    {
        foreach (var (_, bit) in model_.bitsList)
            if (!ReferenceEquals(bit.message, model_.diff))
                bit.message?.Reset();
        // Emptying the list keeps a second Clear from resetting the same messages again.
        model_.bitsList.Clear();
    }

    /// <summary>Clears the recording.</summary>
    public void Reset()
    {
        // Must run while the diff is still set: Clear recognises the command's own message by it
        // and would otherwise reset that one too.
        Clear();
        model_.bitsMap.Clear();
        model_.reaction.Clear();
        model_.diff = null;
    }

    private bool IsRecorded(AbstractSharedModel node)
    {
        Validate(node);
        // With allWritable set, a write outside a command passes Validate but is still not
        // recorded.
        return activated && !node.Utility;
    }

    private UpdateBit GetNode(AbstractSharedModel node)
    {
        string? id = null;
        // An identifiable record needs its Id before its first recorded write, since the Id is
        // part of the key. Singletons use a null id.
        if (node is IIdentifiable identifiable)
            id = identifiable.Id ?? throw new ArgumentNullException(nameof(node), $"A {node.GetType().Name} without an Id was written.");
        var key = new UpdateBitKey(node.TypeId, id);
        if (!model_.bitsMap.TryGetValue(key, out var bit))
            model_.bitsMap.Add(key, bit = new UpdateBit { model = node });
        return bit;
    }

    private UpdateBitState GetState(AbstractSharedModel node, UpdateBit bit)
    {
        // Field writes gathered here cannot describe a different object under the same key, or one
        // attached to another recorder, so the converter reads the whole record instead.
        if (bit.state == UpdateBitState.Rewrite || node.Recorder != this || bit.model != node)
            return UpdateBitState.Rewrite;
        // Removing and adding back the same object without field writes cancels out, and the
        // converter skips it. If fields were written, they still have to be sent. A newly added
        // record also becomes Modified, even with no fields.
        return bit is { state: UpdateBitState.Removed, fields.Count: 0 } ? UpdateBitState.Same : UpdateBitState.Modified;
    }

    private UpdateMessageField GetField(AbstractSharedModel node, int fieldId)
    {
        var bit = GetNode(node);
        // Only Same is raised. A removed record stays Removed, but its fields are still collected,
        // so adding it back gives Modified.
        if (bit.state == UpdateBitState.Same)
            bit.state = UpdateBitState.Modified;
        return bit.GetField(fieldId);
    }

    private UpdateMessageField? GetReaction(AbstractSharedModel node, int fieldId)
    {
        if (!saveReaction)
            return null;
        var field = new UpdateMessageField { model = node, id = fieldId };
        model_.reaction.Add(field);
        return field;
    }
}
