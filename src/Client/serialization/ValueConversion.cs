using System.Globalization;
using System.Numerics;

namespace Pordex.Serialization;

/// <summary>Turns the scalar in a buffer into the number type that a reader asks for.</summary>
internal static class ValueConversion
{
    public static T ToInteger<T>(StateBuffer buffer) where T : struct, IBinaryInteger<T>, IMinMaxValue<T> => buffer.valueType switch
    {
        EBufferValueType.Integer => T.CreateTruncating(buffer.integer),
        EBufferValueType.Real => ToInteger<T>(buffer.real),
        EBufferValueType.String => T.Parse(buffer.str!, NumberStyles.Integer, CultureInfo.InvariantCulture),
        _ => throw new InvalidCastException(),
    };

    public static T ToReal<T>(StateBuffer buffer) where T : struct, IFloatingPoint<T> => buffer.valueType switch
    {
        EBufferValueType.Integer => T.CreateTruncating(buffer.integer),
        EBufferValueType.Real => T.CreateTruncating(buffer.real),
        EBufferValueType.String => T.Parse(buffer.str!, NumberStyles.Float, CultureInfo.InvariantCulture),
        _ => throw new InvalidCastException(),
    };

    public static bool ToBoolean(StateBuffer buffer) => buffer.valueType switch
    {
        EBufferValueType.Integer => buffer.integer != 0,
        EBufferValueType.String => bool.Parse(buffer.str!),
        EBufferValueType.Boolean => buffer.boolean,
        _ => throw new InvalidCastException(),
    };

    public static string? ToText(StateBuffer buffer) => IsNull(buffer) ? null : buffer.ValueToString();

    public static bool IsNull(StateBuffer buffer) => buffer.valueType == EBufferValueType.Null;

    private static T ToInteger<T>(double real) where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
    {
        // Unsigned types take a negative number as its two's complement. A direct cast would give 0.
        if (real <= -1 && T.IsZero(T.MinValue))
            return T.CreateTruncating(long.CreateChecked(real));

        return T.CreateChecked(real);
    }
}
