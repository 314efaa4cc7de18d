/*
 * Writes single scalars by putting an optional key and the value into the composer's StateBuffer
 * and then calling AddValue. The public overloads only pick one of four private writers, so
 * numbers reach the buffer as long or double whatever their declared type. Without a key the
 * buffer keeps the one it has, which is how elements get the index or name set by the list and
 * dictionary writers. Key and value must both be in place before AddValue, which writes what the
 * buffer holds.
 */
using Pordex.Share;

namespace Pordex.Serialization;

// Writers of scalars, without a key for list elements and with one for members. No value is written as null.
public static partial class SerializationUtils
{
    /// <summary>
    /// Widened to long? on the way: 7 arrives in AddInteger as the long 7. The nullable overload
    /// below converts the same way and carries null along.
    /// </summary>
    public static void Serialize(IComposer composer, int value) => AddInteger(composer, null, value);
    public static void Serialize(IComposer composer, int? value) => AddInteger(composer, null, value);
    public static void Serialize(IComposer composer, long value) => AddInteger(composer, null, value);
    public static void Serialize(IComposer composer, long? value) => AddInteger(composer, null, value);
    public static void Serialize(IComposer composer, uint value) => AddInteger(composer, null, value);
    public static void Serialize(IComposer composer, uint? value) => AddInteger(composer, null, value);
    /// <summary>
    /// Goes out as a real because the upper half of the ulong range doesn't fit into long. A double
    /// holds whole numbers exactly up to 9007199254740992 (2 to the power of 53).
    /// </summary>
    public static void Serialize(IComposer composer, ulong value) => AddReal(composer, null, value);
    public static void Serialize(IComposer composer, ulong? value) => AddReal(composer, null, value);
    public static void Serialize(IComposer composer, bool value) => AddBoolean(composer, null, value);
    public static void Serialize(IComposer composer, bool? value) => AddBoolean(composer, null, value);
    public static void Serialize(IComposer composer, string? value) => AddText(composer, null, value);
    public static void Serialize(IComposer composer, double value) => AddReal(composer, null, value);
    public static void Serialize(IComposer composer, double? value) => AddReal(composer, null, value);
    /// <summary>
    /// Widened to double, which keeps the exact float value but shows more digits: 0.1f becomes
    /// about 0.10000000149.
    /// </summary>
    public static void Serialize(IComposer composer, float value) => AddReal(composer, null, value);
    public static void Serialize(IComposer composer, float? value) => AddReal(composer, null, value);

    /// <summary>
    /// The key replaces the one in the buffer and remains there after the call, until the next key
    /// is set.
    /// </summary>
    public static void Serialize(IComposer composer, Utf8String key, int value) => AddInteger(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, int? value) => AddInteger(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, long value) => AddInteger(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, long? value) => AddInteger(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, bool value) => AddBoolean(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, bool? value) => AddBoolean(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, string? value) => AddText(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, double value) => AddReal(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, double? value) => AddReal(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, float value) => AddReal(composer, key, value);
    public static void Serialize(IComposer composer, Utf8String key, float? value) => AddReal(composer, key, value);

    /// <summary>
    /// The type of the value selects the SetValue overload. The lambda is static and captures
    /// nothing, so one delegate serves all calls.
    /// </summary>
    private static void AddInteger(IComposer composer, Utf8String? key, long? value) =>
        Add(composer, key, value, static (buffer, integer) => buffer.SetValue(integer));

    private static void AddReal(IComposer composer, Utf8String? key, double? value) =>
        Add(composer, key, value, static (buffer, real) => buffer.SetValue(real));

    private static void AddBoolean(IComposer composer, Utf8String? key, bool? value) =>
        Add(composer, key, value, static (buffer, boolean) => buffer.SetValue(boolean));

    /// <summary>
    /// Separate from Add, whose struct constraint excludes string. A null is handed to SetValue
    /// like any other text.
    /// </summary>
    private static void AddText(IComposer composer, Utf8String? key, string? value)
    {
        Buffer(composer, key).SetValue(value);
        composer.AddValue();
    }

    /// <summary>
    /// A null int? member, for example, arrives here as a null long?: the key is set, SetNullValue
    /// marks the value and AddValue writes it, so the member is not left out.
    /// </summary>
    private static void Add<T>(IComposer composer, Utf8String? key, T? value, Action<StateBuffer, T> setValue) where T : struct
    {
        // Fetches the buffer and sets the key in one step; a null key changes nothing.
        var buffer = Buffer(composer, key);
        if (value is { } present)
            setValue(buffer, present);
        else
            buffer.SetNullValue();

        composer.AddValue();
    }
}
