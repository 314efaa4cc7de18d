/*
 * Converts the value or key that the parser last put into its StateBuffer to a C# type, leaving
 * the conversion of values to ValueConversion. One family takes the parser and returns the result,
 * so its methods fit as callbacks of the list and dictionary readers. The other takes the buffer
 * and returns through an out parameter, whose type selects the overload. The parser must already
 * have stepped to the element, and the result has to be taken before its next step.
 */
using static Pordex.Serialization.ValueConversion;

namespace Pordex.Serialization;

// Readers of the value in the buffer. They never touch the stream, and only the string reader may allocate.
public static partial class DeserializationUtils
{
    /// <summary>
    /// A parser without an attached buffer makes Buffer throw InvalidOperationException before any
    /// conversion starts, here and in the other methods that take a parser.
    /// </summary>
    public static double DeserializeDouble(IParser parser) => ToReal<double>(Buffer(parser));
    public static float DeserializeFloat(IParser parser) => ToReal<float>(Buffer(parser));
    public static long DeserializeLong(IParser parser) => ToInteger<long>(Buffer(parser));
    public static ulong DeserializeUlong(IParser parser) => ToInteger<ulong>(Buffer(parser));
    /// <summary>
    /// Passed as onGetValue for the list [4, 5], this runs once after each step: the buffer holds 4
    /// at the first call and 5 at the second.
    /// </summary>
    public static int DeserializeInt(IParser parser) => ToInteger<int>(Buffer(parser));
    public static uint DeserializeUint(IParser parser) => ToInteger<uint>(Buffer(parser));
    public static short DeserializeShort(IParser parser) => ToInteger<short>(Buffer(parser));
    /// <summary>
    /// The type argument should equal the return type. ToInteger&lt;byte&gt; would compile here
    /// too, since byte widens to ushort, but would convert to the narrower type first.
    /// </summary>
    public static ushort DeserializeUshort(IParser parser) => ToInteger<ushort>(Buffer(parser));
    public static byte DeserializeByte(IParser parser) => ToInteger<byte>(Buffer(parser));
    public static sbyte DeserializeSbyte(IParser parser) => ToInteger<sbyte>(Buffer(parser));
    public static bool DeserializeBool(IParser parser) => ToBoolean(Buffer(parser));
    public static string? DeserializeString(IParser parser) => ToText(Buffer(parser));

    /// <summary>
    /// Null is tested before the conversion, so it never reaches ToReal. Other values take the same
    /// path as in the method for the plain type, and both give equal results for them.
    /// </summary>
    public static double? DeserializeNullableDouble(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeDouble(parser);
    public static float? DeserializeNullableFloat(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeFloat(parser);
    public static long? DeserializeNullableLong(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeLong(parser);
    public static ulong? DeserializeNullableUlong(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeUlong(parser);
    public static int? DeserializeNullableInt(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeInt(parser);
    public static uint? DeserializeNullableUint(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeUint(parser);
    public static short? DeserializeNullableShort(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeShort(parser);
    public static ushort? DeserializeNullableUshort(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeUshort(parser);
    public static byte? DeserializeNullableByte(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeByte(parser);
    public static sbyte? DeserializeNullableSbyte(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeSbyte(parser);
    /// <summary>
    /// Keeps three outcomes apart: null for a null in the data, otherwise the true or false that
    /// ToBoolean finds.
    /// </summary>
    public static bool? DeserializeNullableBool(IParser parser) => IsNull(Buffer(parser)) ? null : DeserializeBool(parser);

    /// <summary>
    /// Callers must declare the type of the out argument, because "out var" would match every
    /// overload of this family.
    /// </summary>
    public static void Deserialize(StateBuffer buffer, out double value) => value = ToReal<double>(buffer);
    public static void Deserialize(StateBuffer buffer, out float value) => value = ToReal<float>(buffer);
    public static void Deserialize(StateBuffer buffer, out long value) => value = ToInteger<long>(buffer);
    public static void Deserialize(StateBuffer buffer, out ulong value) => value = ToInteger<ulong>(buffer);
    public static void Deserialize(StateBuffer buffer, out int value) => value = ToInteger<int>(buffer);
    public static void Deserialize(StateBuffer buffer, out uint value) => value = ToInteger<uint>(buffer);
    public static void Deserialize(StateBuffer buffer, out short value) => value = ToInteger<short>(buffer);
    public static void Deserialize(StateBuffer buffer, out ushort value) => value = ToInteger<ushort>(buffer);
    public static void Deserialize(StateBuffer buffer, out byte value) => value = ToInteger<byte>(buffer);
    public static void Deserialize(StateBuffer buffer, out sbyte value) => value = ToInteger<sbyte>(buffer);
    public static void Deserialize(StateBuffer buffer, out bool value) => value = ToBoolean(buffer);
    /// <summary>
    /// Serves both string and string?, which are one type to the compiler and can't have separate
    /// overloads. There is no IsNull test, so ToText receives a null value as well.
    /// </summary>
    public static void Deserialize(StateBuffer buffer, out string? value) => value = ToText(buffer);

    /// <summary>
    /// Declaring the variable as double? instead of double is what selects this overload and with
    /// it the null test. The conditional takes its type from the target, as null and double have no
    /// common type.
    /// </summary>
    public static void Deserialize(StateBuffer buffer, out double? value) => value = IsNull(buffer) ? null : ToReal<double>(buffer);
    public static void Deserialize(StateBuffer buffer, out float? value) => value = IsNull(buffer) ? null : ToReal<float>(buffer);
    public static void Deserialize(StateBuffer buffer, out long? value) => value = IsNull(buffer) ? null : ToInteger<long>(buffer);
    public static void Deserialize(StateBuffer buffer, out ulong? value) => value = IsNull(buffer) ? null : ToInteger<ulong>(buffer);
    public static void Deserialize(StateBuffer buffer, out int? value) => value = IsNull(buffer) ? null : ToInteger<int>(buffer);
    public static void Deserialize(StateBuffer buffer, out uint? value) => value = IsNull(buffer) ? null : ToInteger<uint>(buffer);
    public static void Deserialize(StateBuffer buffer, out short? value) => value = IsNull(buffer) ? null : ToInteger<short>(buffer);
    public static void Deserialize(StateBuffer buffer, out ushort? value) => value = IsNull(buffer) ? null : ToInteger<ushort>(buffer);
    public static void Deserialize(StateBuffer buffer, out byte? value) => value = IsNull(buffer) ? null : ToInteger<byte>(buffer);
    public static void Deserialize(StateBuffer buffer, out sbyte? value) => value = IsNull(buffer) ? null : ToInteger<sbyte>(buffer);
    public static void Deserialize(StateBuffer buffer, out bool? value) => value = IsNull(buffer) ? null : ToBoolean(buffer);

    /// <summary>
    /// Valid until a nested container is read, which reuses KeyAndIndex. Take the key before the
    /// value.
    /// </summary>
    public static string DeserializeKeyString(IParser parser) => Buffer(parser).KeyAndIndex.ToString();
    /// <summary>
    /// Inside a list KeyAndIndex holds the position set by the walk, so the third element gives 2.
    /// </summary>
    public static long DeserializeKeyLong(IParser parser) => Buffer(parser).KeyAndIndex.ToLong();
    /// <summary>
    /// Goes through the long reader and narrows the result, so keys have to lie within the range of
    /// int.
    /// </summary>
    public static int DeserializeKeyInt(IParser parser) => (int)DeserializeKeyLong(parser);
}
