/*
 * Chooses the serialiser for a field's type and holds the steps that several serialisers share.
 * Arrays, lists and structs call Of again for their items or fields, so a nested type becomes a
 * tree of serialisers. Values pass through as boxed objects, with null for a missing one.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>The serialiser of one kind of value: copies, writes and reads it. All kinds accept null, which stands for a missing nullable value.</summary>
internal abstract class StoredValue
{
    /// <summary>
    /// The order of the tests matters: enums must be taken before the value types, and engine
    /// objects before the plain classes, or their contents would be stored in place of a name. The
    /// place is used only in the error message.
    /// </summary>
    public static StoredValue Of(Type fieldType, string place)
    {
        Type type = Nullable.GetUnderlyingType(fieldType) ?? fieldType;
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return new PlainValue(type);
        if (typeof(EngineObject).IsAssignableFrom(type))
            return new ReferenceValue(type);
        // Holds only for arrays of one dimension that start at 0; an int[,] falls through to the
        // exception.
        if (type.IsSZArray)
            return new ArrayValue(type.GetElementType()!, place);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return new ListValue(type, place);
        if (type.IsValueType)
            return new StructValue(type);
        if (IsPlainClass(type))
            return new ClassValue(type);
        throw new NotSupportedException($"{place} cannot be stored: {type} is no plain class with stored fields and a constructor without parameters.");
    }

    public abstract object? Copy(object? value, CopyMap map);

    public abstract void Write(object? value, Utf8JsonWriter writer, IReferenceNames names);

    /// <summary>Throws a <see cref="FormatException"/> for a token that does not fit.</summary>
    public abstract object? Read(JsonElement token, StoredReading reading);

    /// <summary>
    /// Writes the fields in the order of the description, so that the search in ReadFields finds
    /// each at its first try.
    /// </summary>
    internal static void WriteFields(StoredField[] fields, object owner, Utf8JsonWriter writer, IReferenceNames names)
    {
        writer.WriteStartObject();
        foreach (StoredField field in fields)
        {
            writer.WritePropertyName(field.Name);
            field.Value.Write(field.Get(owner), writer, names);
        }

        writer.WriteEndObject();
    }

    protected static FormatException Misfit(JsonElement token, string expected) =>
        new($"expected {expected}, but found {token.GetRawText()}");

    /// <summary>
    /// Checks the kind first, because GetArrayLength would throw an InvalidOperationException,
    /// which ReadFields does not catch.
    /// </summary>
    protected static int CountItems(JsonElement token) =>
        token.ValueKind == JsonValueKind.Array ? token.GetArrayLength() : throw Misfit(token, "a list");

    protected static void WriteItems(IList? items, StoredValue element, Utf8JsonWriter writer, IReferenceNames names)
    {
        if (items == null)
        {
            writer.WriteNullValue();
            return;
        }

        writer.WriteStartArray();
        foreach (object? item in items)
            element.Write(item, writer, names);
        writer.WriteEndArray();
    }

    /// <summary>
    /// The constructor may be private. Asking for the fields does not yet make their serialisers,
    /// so this test ends even for a class that holds itself.
    /// </summary>
    private static bool IsPlainClass(Type type) =>
        type is { IsClass: true, IsAbstract: false }
        && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
        && StoredType.Of(type).Fields.Length > 0;
}
