using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quarn.Engine;

/// <summary>How one kind of value is copied, written and read. All kinds take null, which stands for a missing nullable value.</summary>
internal abstract class StoredValue
{
    public static StoredValue Of(Type fieldType, string place)
    {
        Type type = Nullable.GetUnderlyingType(fieldType) ?? fieldType;
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return new PlainValue(type);
        if (typeof(EngineObject).IsAssignableFrom(type))
            return new ReferenceValue(type);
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

    private static bool IsPlainClass(Type type) =>
        type is { IsClass: true, IsAbstract: false }
        && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
        && StoredType.Of(type).Fields.Length > 0;

    private static FormatException Misfit(JsonElement token, string expected) =>
        new($"expected {expected}, but found {token.GetRawText()}");

    private sealed class PlainValue(Type type) : StoredValue
    {
        private readonly TypeCode code = type.IsEnum ? TypeCode.Object : Type.GetTypeCode(type);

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
                case float number when float.IsFinite(number):
                    writer.WriteNumberValue(number);
                    break;
                case double number when double.IsFinite(number):
                    writer.WriteNumberValue(number);
                    break;
                case ulong number:
                    writer.WriteNumberValue(number);
                    break;
                default:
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

    private sealed class ReferenceValue(Type type) : StoredValue
    {
        public override object? Copy(object? value, CopyMap map) => map.Of((EngineObject?)value);

        public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
            writer.WriteStringValue(value is EngineObject target && target.Exists() ? names.NameOf(target) : null);

        public override object? Read(JsonElement token, StoredReading reading) => token.ValueKind switch
        {
            JsonValueKind.Null => null,
            JsonValueKind.String => reading.Find(token.GetString()!, type),
            _ => throw Misfit(token, "the name of an object or asset"),
        };
    }

    private sealed class ArrayValue(Type elementType, string place) : StoredValue
    {
        private readonly StoredValue element = Of(elementType, place);

        public override object? Copy(object? value, CopyMap map)
        {
            if (value is not Array source)
                return null;
            if (element is PlainValue or StructValue { IsPlain: true })
                return source.Clone();
            var target = Array.CreateInstance(elementType, source.Length);
            for (int i = 0; i < source.Length; i++)
                target.SetValue(element.Copy(source.GetValue(i), map), i);
            return target;
        }

        public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
            WriteItems((IList?)value, element, writer, names);

        public override object? Read(JsonElement token, StoredReading reading)
        {
            if (token.ValueKind == JsonValueKind.Null)
                return null;
            int count = CountItems(token);
            var target = Array.CreateInstance(elementType, count);
            int place = 0;
            foreach (JsonElement item in token.EnumerateArray())
                target.SetValue(element.Read(item, reading), place++);
            return target;
        }
    }

    private sealed class ListValue(Type listType, string place) : StoredValue
    {
        private readonly StoredValue element = Of(listType.GetGenericArguments()[0], place);

        public override object? Copy(object? value, CopyMap map)
        {
            if (value is not IList source)
                return null;
            var target = (IList)Activator.CreateInstance(listType, source.Count)!;
            foreach (object? item in source)
                target.Add(element.Copy(item, map));
            return target;
        }

        public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names) =>
            WriteItems((IList?)value, element, writer, names);

        public override object? Read(JsonElement token, StoredReading reading)
        {
            if (token.ValueKind == JsonValueKind.Null)
                return null;
            int count = CountItems(token);
            var target = (IList)Activator.CreateInstance(listType, count)!;
            foreach (JsonElement item in token.EnumerateArray())
                target.Add(element.Read(item, reading));
            return target;
        }
    }

    /// <summary>All fields of a struct are stored, marked or not. One of numbers only, such as a vector, is written as their list.</summary>
    private sealed class StructValue : StoredValue
    {
        private readonly Type type;
        private readonly StoredField[] fields;
        private readonly bool isNumbers;

        public StructValue(Type type)
        {
            this.type = type;
            fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(field => new StoredField(field)).ToArray();
            isNumbers = Array.TrueForAll(fields, field => field.Value is PlainValue { IsNumber: true });
            IsPlain = Array.TrueForAll(fields, field => field.Value is PlainValue or StructValue { IsPlain: true });
        }

        public bool IsPlain { get; }

        public override object? Copy(object? value, CopyMap map)
        {
            if (IsPlain || value == null)
                return value;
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
            object target = RuntimeHelpers.GetUninitializedObject(type);
            if (!isNumbers)
            {
                reading.ReadFields(target, fields, token.ValueKind == JsonValueKind.Object ? token : throw Misfit(token, type.Name));
                return target;
            }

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

    private sealed class ClassValue(Type type) : StoredValue
    {
        public override object? Copy(object? value, CopyMap map)
        {
            if (value == null)
                return null;

            // An object that holds itself fails here with a message, not by ending the process.
            RuntimeHelpers.EnsureSufficientExecutionStack();
            object target = Activator.CreateInstance(type, nonPublic: true)!;
            StoredType.Of(type).Copy(value, target, map);
            return target;
        }

        public override void Write(object? value, Utf8JsonWriter writer, IReferenceNames names)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (value == null)
                writer.WriteNullValue();
            else
                WriteFields(StoredType.Of(type).Fields, value, writer, names);
        }

        public override object? Read(JsonElement token, StoredReading reading)
        {
            if (token.ValueKind == JsonValueKind.Null)
                return null;
            object target = Activator.CreateInstance(type, nonPublic: true)!;
            reading.ReadFields(target, StoredType.Of(type).Fields, token.ValueKind == JsonValueKind.Object ? token : throw Misfit(token, type.Name));
            return target;
        }
    }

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

    private static int CountItems(JsonElement token) =>
        token.ValueKind == JsonValueKind.Array ? token.GetArrayLength() : throw Misfit(token, "a list");

    private static void WriteItems(IList? items, StoredValue element, Utf8JsonWriter writer, IReferenceNames names)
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
}
