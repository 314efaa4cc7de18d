/*
 * Carries one value in a slot chosen by its static type, both for the latest value of a field in a
 * diff and for a single write in the event list. Set and the casts pick the slot by overload, so
 * reader and writer must agree on the type.
 */
using System.Globalization;

namespace SharedModel;

/// <summary>One written value with its record. There is a slot for each type, and the others stay empty.</summary>
public sealed class UpdateMessageField
{
    public double doubleValue;
    public bool boolValue;
    public int intValue;
    public string? stringValue;
    public long longValue;
    public AbstractSharedModel model = null!;
    public int id;

    private UpdateMessageField? previous_;

    /// <summary>The value before the write.</summary>
    public UpdateMessageField previous => previous_ ??= new UpdateMessageField();

    /// <summary>
    /// The casts read a slot and convert nothing: after Set(5) with an int, a cast to long gives 0.
    /// </summary>
    public static explicit operator double(UpdateMessageField field) => field.doubleValue;

    public static explicit operator bool(UpdateMessageField field) => field.boolValue;

    public static explicit operator int(UpdateMessageField field) => field.intValue;

    public static explicit operator string?(UpdateMessageField field) => field.stringValue;

    public static explicit operator long(UpdateMessageField field) => field.longValue;

    public void Set(double value) => doubleValue = value;

    public void Set(bool value) => boolValue = value;

    public void Set(int value) => intValue = value;

    public void Set(string? value) => stringValue = value;

    public void Set(long value) => longValue = value;

    /// <summary>
    /// Takes the first slot that is not at its default, so a written 0 or false shows as "default".
    /// </summary>
    public string GetValue() => this switch
    {
        { stringValue: { } text } => text,
        { intValue: not 0 } => intValue.ToString(CultureInfo.InvariantCulture),
        { boolValue: true } => bool.TrueString,
        { doubleValue: not 0 } => doubleValue.ToString(CultureInfo.InvariantCulture),
        { longValue: not 0 } => longValue.ToString(CultureInfo.InvariantCulture),
        _ => "default",
    };

    /// <summary>
    /// Needs model, which the recorder sets on event entries but not on the fields of a bit.
    /// </summary>
    public override string ToString() => $"{model.GetType().Name}.{id} = {GetValue()}";
}
