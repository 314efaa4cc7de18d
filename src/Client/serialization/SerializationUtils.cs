/*
 * Writes objects, lists and dictionaries by opening a container on the composer, writing its
 * content through a callback and closing it. The key must be in the buffer before BeginObject or
 * BeginList. When that call returns true, the value is complete and the writer leaves at once,
 * without an End call. Otherwise EnterContainer saves the key and clears the buffer for the
 * content, and the saved key is put back after the end.
 */
using Pordex.Share;

namespace Pordex.Serialization;

/// <summary>
/// Writes objects, lists and dictionaries, each under the key given or the one in the buffer. Afterwards the buffer again
/// holds the key of the surrounding element, so writers never restore keys themselves.
/// </summary>
public static partial class SerializationUtils
{
    public static void Serialize(IComposer composer, ISerializer serializer, object? value, Utf8String? key = null) =>
        WriteObject(composer, Buffer(composer, key), serializer, value);

    /// <summary>
    /// A null key leaves the buffer's key in use, so this also works for elements of a list or
    /// dictionary.
    /// </summary>
    public static void Serialize(IComposer composer, ISerializer serializer, object? value, string? key)
    {
        var buffer = Buffer(composer, null);
        if (key != null)
            buffer.KeyAndIndex.Set(key);

        WriteObject(composer, buffer, serializer, value);
    }

    /// <summary>
    /// Each element goes to the object writer, whatever its runtime type, because TValue is only
    /// known as object here. Lists within lists need the overload with a callback.
    /// </summary>
    public static void Serialize<TValue>(IComposer composer, ISerializer serializer, IList<TValue>? list, Utf8String? key = null) =>
        Serialize(composer, list, (_, element) => Serialize(composer, serializer, element), key);

    public static void Serialize<T>(IComposer composer, IList<T>? list, Action<IComposer, T> onElement, Utf8String? key = null)
    {
        var buffer = Buffer(composer, key);
        if (composer.BeginList(list))
            return;

        var outerKey = EnterContainer(buffer);
        // A null list never gets here, since BeginList returns true for it.
        for (var index = 0; index < list!.Count; index++)
        {
            // Set anew for each element, as the callback may have left another key behind.
            buffer.KeyAndIndex.Set(index);
            onElement(composer, list[index]);
        }

        composer.EndList();
        buffer.KeyAndIndex = outerKey;
    }

    public static void Serialize<TKey, TValue>(IComposer composer, ISerializer serializer, IDictionary<TKey, TValue>? dictionary, Utf8String? key = null) =>
        Serialize(composer, dictionary, (_, value) => Serialize(composer, serializer, value), key);

    public static void Serialize<TKey, TValue>(IComposer composer, IDictionary<TKey, TValue>? dictionary, Action<IComposer, TValue> onElement, Utf8String? key = null)
    {
        var buffer = Buffer(composer, key);
        if (composer.BeginObject(dictionary))
            return;

        var outerKey = EnterContainer(buffer);
        foreach (var (name, value) in dictionary!)
        {
            // The invariant culture keeps keys independent of the system's language: 1.5 becomes
            // "1.5" and not "1,5".
            buffer.KeyAndIndex.Set(Convert.ToString(name, System.Globalization.CultureInfo.InvariantCulture));
            onElement(composer, value);
        }

        composer.EndObject();
        buffer.KeyAndIndex = outerKey;
    }

    private static void WriteObject(IComposer composer, StateBuffer buffer, ISerializer serializer, object? value)
    {
        if (composer.BeginObject(value))
            return;

        var outerKey = EnterContainer(buffer);
        serializer.SerializationCallback(composer, value!);
        composer.EndObject();
        // For an object at index 3 of a list, the members have replaced the key by now, and this
        // brings the 3 back.
        buffer.KeyAndIndex = outerKey;
    }

    private static KeyAndIndex EnterContainer(StateBuffer buffer)
    {
        // Has to be read before Clear, which resets the buffer that holds it.
        var outerKey = buffer.KeyAndIndex;
        buffer.Clear();
        return outerKey;
    }

    private static StateBuffer Buffer(IComposer composer, Utf8String? key)
    {
        var buffer = composer.GetStateBuffer() ?? throw new InvalidOperationException("StateBuffer is null!");
        if (key != null)
            buffer.KeyAndIndex.Set(key);

        return buffer;
    }
}
