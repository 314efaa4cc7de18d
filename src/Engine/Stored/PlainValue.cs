/*
 * Handles the values that have no parts of their own. The type code, fixed in the constructor,
 * decides how a JSON number or text is turned back into the field's type, while writing goes
 * mainly by the value itself. Every misfit in reading leaves as a FormatException, which
 * StoredReading.ReadFields logs before it goes on with the next field.
 */
using System.Globalization;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>Serialises a number, a boolean, a string or an enum value.</summary>
internal sealed class PlainValue(Type type) : StoredValue
{
    /// <summary>
    /// Type.GetTypeCode gives an enum the code of its underlying number, so enums get Object
    /// instead; otherwise they would count as numbers.
    /// </summary>
    private readonly TypeCode code = type.IsEnum ? TypeCode.Object : Type.GetTypeCode(type);

    /// <summary>
    /// Relies on the order of TypeCode: SByte to Double covers the integers and both floating
    /// types, but leaves out Boolean and Char, which come before.
    /// </summary>
    public bool IsNumber => code is >= TypeCode.SByte and <= TypeCode.Double;

    public override object? Copy(object? value, CopyMap map) => value;

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names)
    {
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                break;
            case bool flag:
                writer.WriteBooleanValue(flag);
                break;
            // NaN and the infinities fail this test and end as text in the default case, because
            // the JSON writer refuses them as numbers.
            case float number when float.IsFinite(number):
                writer.WriteNumberValue(number);
                break;
            case double number when double.IsFinite(number):
                writer.WriteNumberValue(number);
                break;
            // Needs its own case, as Convert.ToInt64 below would overflow above long.MaxValue.
            case ulong number:
                writer.WriteNumberValue(number);
                break;
            default:
                // The other integers all fit into a long. Enums are written by name, or as digits
                // in a text if the value has no name; Enum.Parse takes both.
                if (IsNumber && code < TypeCode.Single)
                    writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
                else
                    writer.WriteStringValue(Convert.ToString(value, CultureInfo.InvariantCulture));
                break;
        }
    }

    public override object? Read(JsonElement token, StoredReading reading)
    {
        try
        {
            return token.ValueKind switch
            {
                JsonValueKind.Null => null,
                JsonValueKind.True or JsonValueKind.False when code == TypeCode.Boolean => token.GetBoolean(),
                JsonValueKind.Number => ReadNumber(token),
                JsonValueKind.String => ReadText(token.GetString()!),
                _ => throw Misfit(token, type.Name),
            };
        }
        catch (Exception exception) when (exception is ArgumentException or FormatException or OverflowException)
        {
            throw Misfit(token, type.Name);
        }
    }

    /// <summary>
    /// Small integers are read as a long and then narrowed with a range check: 300 for a byte
    /// overflows and becomes a misfit. A number for a string, character or boolean field is
    /// refused.
    /// </summary>
    private object ReadNumber(JsonElement token) => code switch
    {
        TypeCode.Single => token.GetSingle(),
        TypeCode.Int32 => token.GetInt32(),
        TypeCode.Double => token.GetDouble(),
        TypeCode.UInt64 => token.GetUInt64(),
        TypeCode.Object => Enum.ToObject(type, token.GetInt64()),
        >= TypeCode.SByte and <= TypeCode.Int64 => Convert.ChangeType(token.GetInt64(), type, CultureInfo.InvariantCulture),
        _ => throw new FormatException(),
    };

    // Numbers that are not finite are texts in such files.
    private object ReadText(string text) => code switch
    {
        TypeCode.String => text,
        TypeCode.Object => Enum.Parse(type, text),
        TypeCode.Char => char.Parse(text),
        TypeCode.Single => float.Parse(text, CultureInfo.InvariantCulture),
        TypeCode.Double => double.Parse(text, CultureInfo.InvariantCulture),
        _ => throw new FormatException(),
    };
}
