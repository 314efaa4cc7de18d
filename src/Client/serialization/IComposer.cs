namespace Pordex.Serialization;

/// <summary>A streaming writer of documents. Each value is preceded by the key in the buffer, if there is one.</summary>
public interface IComposer : IExchanger
{
    /// <summary>A free slot for the caller.</summary>
    object? UserData { get; set; }

    /// <summary>
    /// Starts an object. Returns true when the value is already complete: it was null or became a reference to an earlier one. Otherwise
    /// the caller writes the members and calls <see cref="EndObject"/>.
    /// </summary>
    bool BeginObject(object? value);

    /// <summary>Returns true when the value is already complete, like <see cref="BeginObject"/>.</summary>
    bool BeginList(object? list);

    /// <summary>Writes the value in the buffer.</summary>
    void AddValue();

    void EndObject();

    void EndList();

    void Flush();
}
