/*
 * Stores structs in one of two forms, settled in the constructor: an array of numbers by place, or
 * an object with named fields. Copying depends on a second, wider test, IsPlain, which tells
 * whether the value can be handed on as it is. Where a new struct is needed, it is filled field by
 * field through reflection while boxed.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>Serialises a struct with all its fields, marked or not. One of numbers only, such as a vector, is written as an array.</summary>
internal sealed class StructValue : StoredValue
{
    private readonly Type type;
    private readonly StoredField[] fields;
    private readonly bool isNumbers;

    public StructValue(Type type)
    {
        this.type = type;
        // For the array form this order is the file format: swapping two number fields would swap
        // their values in existing files.
        fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(field => new StoredField(field)).ToArray();
        isNumbers = Array.TrueForAll(fields, field => field.Value is PlainValue { IsNumber: true });
        // A struct of a float and a string is plain but not of numbers only: it is copied as a
        // whole, yet written as an object.
        IsPlain = Array.TrueForAll(fields, field => field.Value is PlainValue or StructValue { IsPlain: true });
    }

    public bool IsPlain { get; }

    public override object? Copy(object? value, CopyMap map)
    {
        if (IsPlain || value == null)
            return value;
        // Must stay boxed as an object until all fields are set; reflection would otherwise change
        // only a copy. No constructor runs.
        object target = RuntimeHelpers.GetUninitializedObject(type);
        foreach (StoredField field in fields)
            field.Copy(value, target, map);
        return target;
    }

    public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names)
    {
        if (value == null)
        {
            writer.WriteNullValue();
        }
        else if (isNumbers)
        {
            writer.WriteStartArray();
            foreach (StoredField field in fields)
                field.Value.Write(field.Get(value), writer, names);
            writer.WriteEndArray();
        }
        else
        {
            WriteFields(fields, value, writer, names);
        }
    }

    public override object? Read(JsonElement token, StoredReading reading)
    {
        if (token.ValueKind == JsonValueKind.Null)
            return null;
        // Starts with all fields zero, and those that the file leaves out stay so, whatever a
        // constructor would set.
        object target = RuntimeHelpers.GetUninitializedObject(type);
        if (!isNumbers)
        {
            // Here a field that does not fit is logged alone and the others are kept, whereas in
            // the array form below it fails the whole struct.
            reading.ReadFields(target, fields, token.ValueKind == JsonValueKind.Object ? token : throw Misfit(token, type.Name));
            return target;
        }

        // Numbers have no names, so the count must match exactly: two numbers for a struct of
        // three fields are refused.
        if (token.ValueKind != JsonValueKind.Array || token.GetArrayLength() != fields.Length)
            throw Misfit(token, $"{fields.Length} numbers");
        int place = 0;
        foreach (JsonElement number in token.EnumerateArray())
        {
            StoredField field = fields[place++];
            field.Set(target, field.Value.Read(number, reading));
        }

        return target;
    }
}
