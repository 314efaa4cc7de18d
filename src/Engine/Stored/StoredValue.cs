using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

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

    public abstract void Write(object? value, JsonWriter writer, IReferenceNames names);

    /// <summary>Throws a <see cref="FormatException"/> for a token that does not fit.</summary>
    public abstract object? Read(JToken token, StoredReading reading);

    private static bool IsPlainClass(Type type) =>
        type is { IsClass: true, IsAbstract: false }
        && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
        && StoredType.Of(type).Fields.Length > 0;

    private static FormatException Misfit(JToken token, string expected) =>
        new($"expected {expected}, but found {token.ToString(Formatting.None)}");

    private sealed class PlainValue(Type type) : StoredValue
    {
        public bool IsNumber => type.IsPrimitive && type != typeof(bool) && type != typeof(char);

        public override object? Copy(object? value, CopyMap map) => value;

        public override void Write(object? value, JsonWriter writer, IReferenceNames names) =>
            writer.WriteValue(type.IsEnum ? value?.ToString() : value);

        public override object? Read(JToken token, StoredReading reading)
        {
            object? value = (token as JValue)?.Value;
            if (value == null && token.Type == JTokenType.Null)
                return null;
            try
            {
                if (type.IsEnum)
                    return value is string name ? Enum.Parse(type, name) : Enum.ToObject(type, Convert.ToInt64(value, CultureInfo.InvariantCulture));
                bool isText = value is string;
                if (value != null && (isText == (type == typeof(string) || type == typeof(char)) || (isText && type == typeof(float))))
                    return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
            }
            catch (Exception exception) when (exception is ArgumentException or FormatException or InvalidCastException or OverflowException)
            {
                throw Misfit(token, type.Name);
            }

            throw Misfit(token, type.Name);
        }
    }

    private sealed class ReferenceValue(Type type) : StoredValue
    {
        public override object? Copy(object? value, CopyMap map) => map.Of((EngineObject?)value);

        public override void Write(object? value, JsonWriter writer, IReferenceNames names) =>
            writer.WriteValue(value is EngineObject target && target.Exists() ? names.NameOf(target) : null);

        public override object? Read(JToken token, StoredReading reading) => token.Type switch
        {
            JTokenType.Null => null,
            JTokenType.String => reading.Find((string)token!, type),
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

        public override void Write(object? value, JsonWriter writer, IReferenceNames names) =>
            WriteItems((IList?)value, element, writer, names);

        public override object? Read(JToken token, StoredReading reading)
        {
            if (token.Type == JTokenType.Null)
                return null;
            JArray items = token as JArray ?? throw Misfit(token, "a list");
            var target = Array.CreateInstance(elementType, items.Count);
            for (int i = 0; i < items.Count; i++)
                target.SetValue(element.Read(items[i], reading), i);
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

        public override void Write(object? value, JsonWriter writer, IReferenceNames names) =>
            WriteItems((IList?)value, element, writer, names);

        public override object? Read(JToken token, StoredReading reading)
        {
            if (token.Type == JTokenType.Null)
                return null;
            JArray items = token as JArray ?? throw Misfit(token, "a list");
            var target = (IList)Activator.CreateInstance(listType, items.Count)!;
            foreach (JToken item in items)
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

        public override void Write(object? value, JsonWriter writer, IReferenceNames names)
        {
            if (value == null)
            {
                writer.WriteNull();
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

        public override object? Read(JToken token, StoredReading reading)
        {
            if (token.Type == JTokenType.Null)
                return null;
            object target = RuntimeHelpers.GetUninitializedObject(type);
            if (!isNumbers)
            {
                reading.ReadFields(target, fields, token as JObject ?? throw Misfit(token, type.Name));
                return target;
            }

            if (token is not JArray numbers || numbers.Count != fields.Length)
                throw Misfit(token, $"{fields.Length} numbers");
            for (int i = 0; i < fields.Length; i++)
                fields[i].Set(target, fields[i].Value.Read(numbers[i], reading));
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

        public override void Write(object? value, JsonWriter writer, IReferenceNames names)
        {
            RuntimeHelpers.EnsureSufficientExecutionStack();
            if (value == null)
                writer.WriteNull();
            else
                WriteFields(StoredType.Of(type).Fields, value, writer, names);
        }

        public override object? Read(JToken token, StoredReading reading)
        {
            if (token.Type == JTokenType.Null)
                return null;
            object target = Activator.CreateInstance(type, nonPublic: true)!;
            reading.ReadFields(target, StoredType.Of(type).Fields, token as JObject ?? throw Misfit(token, type.Name));
            return target;
        }
    }

    internal static void WriteFields(StoredField[] fields, object owner, JsonWriter writer, IReferenceNames names)
    {
        writer.WriteStartObject();
        foreach (StoredField field in fields)
        {
            writer.WritePropertyName(field.Name);
            field.Value.Write(field.Get(owner), writer, names);
        }

        writer.WriteEndObject();
    }

    private static void WriteItems(IList? items, StoredValue element, JsonWriter writer, IReferenceNames names)
    {
        if (items == null)
        {
            writer.WriteNull();
            return;
        }

        writer.WriteStartArray();
        foreach (object? item in items)
            element.Write(item, writer, names);
        writer.WriteEndArray();
    }
}
