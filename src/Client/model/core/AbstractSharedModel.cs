namespace SharedModel;

/// <summary>Base of every record of the player's state. A write goes to the recorder first, and only then into the record.</summary>
public abstract class AbstractSharedModel
{
    public static bool allReadable = true;

    /// <summary>Whether records may be written outside a command. The commands manager turns it off when it starts.</summary>
    public static bool allWritable = true;

    public abstract int TypeId { get; }

    /// <summary>True for a record outside the player's state: its writes are neither recorded nor refused.</summary>
    public bool Utility { get; set; }

    /// <summary>Records the writes. Null until the record is part of the state.</summary>
    public virtual UpdateMessageRecorder? Recorder { get; set; }

    /// <summary>Raises the event of the field that a finished command has written.</summary>
    public abstract void Invoke(UpdateMessageField field);

    public void CheckValid(AbstractSharedModel node)
    {
        if (node.Utility != Utility)
            throw new InvalidOperationException($"{GetType().Name} is utility and cannot be added to model!");
    }

    public void CheckReadable(bool readable)
    {
        if (!Utility && !(readable && allReadable))
            throw new InvalidOperationException($"{GetType().Name} is not readable!");
    }

    public void CheckWritable(bool readable)
    {
        if (!Utility && !(readable && allWritable))
            throw new InvalidOperationException($"{GetType().Name} is not writable!");
    }

    [ResetsStatics]
    private static void ResetStatics() => allReadable = allWritable = true;
}
