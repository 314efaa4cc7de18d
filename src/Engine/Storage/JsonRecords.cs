/*
 * Turns records into JSON text and back through one shared serializer. Reading goes through
 * RecordReader, which makes the object and sets its fields by reflection, handing each value back
 * to the serializer, so nested records return to the same converter. Writing is left to the
 * library, with FieldResolver choosing the members. Both directions take their fields from
 * FieldsOf, so what is written can be read again.
 */
using System.Collections.Concurrent;
using System.Collections.Frozen;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quarn.Engine;

/// <summary>Plain records as JSON: public fields by exact name, no type names, no guessed dates. Malformed text throws.</summary>
public static class JsonRecords
{
    private const int MaxDepth = 64;

    /// <summary>
    /// Must stand above Serializer: static initialisers run in textual order, and with a null
    /// resolver the library would fall back to its default, which takes properties, too.
    /// </summary>
    private static readonly FieldResolver Resolver = new();

    // Made once: a serializer has no state of its own between calls.
    private static readonly JsonSerializer Serializer = JsonSerializer.Create(new JsonSerializerSettings
    {
        ContractResolver = Resolver,
        Converters = { new RecordReader() },
        Culture = CultureInfo.InvariantCulture,
        DateParseHandling = DateParseHandling.None,
        MaxDepth = MaxDepth,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
        TypeNameHandling = TypeNameHandling.None,
    });

    /// <summary>Parses a record. Fields that the text leaves out keep the value of their initialiser.</summary>
    public static T Read<T>(string json)
    {
        using var reader = Open(json);
        var result = Serializer.Deserialize<T>(reader);
        ExpectEnd(reader);
        return result ?? throw new JsonSerializationException($"The text holds no {typeof(T).Name}.");
    }

    /// <summary>
    /// Sets only the fields that the text names. A nested record is made anew, not merged: what its
    /// text leaves out gets the initialiser's value, not the target's old one. Fields are set while
    /// reading, so a text that fails halfway has already changed the target.
    /// </summary>
    public static void ReadInto(string json, object target)
    {
        using var reader = Open(json);
        reader.Read();
        RecordReader.Fill(target, reader, Serializer);
        ExpectEnd(reader);
    }

    public static string Write(object value, bool indented = false)
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture) { NewLine = "\n" };
        using var writer = new JsonTextWriter(text) { Formatting = indented ? Formatting.Indented : Formatting.None };
        Serializer.Serialize(writer, value);
        return text.ToString();
    }

    /// <summary>
    /// The serializer's settings are repeated here because ReadInto pulls tokens from the reader
    /// before any call of the serializer.
    /// </summary>
    private static JsonTextReader Open(string json) => new(new StringReader(json))
    {
        Culture = CultureInfo.InvariantCulture,
        DateParseHandling = DateParseHandling.None,
        MaxDepth = MaxDepth,
    };

    /// <summary>
    /// Deserialize and Fill stop at the end of the first value; without this step "{} {}" would
    /// pass. Comments may follow.
    /// </summary>
    private static void ExpectEnd(JsonTextReader reader)
    {
        while (reader.Read())
            if (reader.TokenType != JsonToken.Comment)
                throw new JsonReaderException($"Text follows the end of the record, line {reader.LineNumber}.");
    }

    private sealed class FieldResolver : DefaultContractResolver
    {
        protected override List<MemberInfo> GetSerializableMembers(Type objectType) => [.. FieldsOf(objectType)];

        public static IEnumerable<FieldInfo> FieldsOf(Type type) =>
            type.GetFields(BindingFlags.Instance | BindingFlags.Public)
                .Where(field => !field.IsInitOnly && !field.IsDefined(typeof(NonSerializedAttribute)));
    }

    /// <summary>Fills objects by case-sensitive field names; the library's own way would take "ID" for "id".</summary>
    private sealed class RecordReader : JsonConverter
    {
        /// <summary>
        /// Reflection looks up a type's fields once. Concurrent, since all callers share the one
        /// converter.
        /// </summary>
        private static readonly ConcurrentDictionary<Type, FrozenDictionary<string, FieldInfo>> Known = new();

        public override bool CanWrite => false;

        /// <summary>
        /// Lists, dictionaries and plain values have other contracts and stay with the library. A
        /// bare object does have an object contract, but no fields to fill, so its content would be
        /// lost here.
        /// </summary>
        public override bool CanConvert(Type type) => type != typeof(object) && Resolver.ResolveContract(type) is JsonObjectContract;

        public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
        {
            if (reader.TokenType == JsonToken.Null)
                return null;

            // Running the constructor gives omitted fields their initial values. Nullable is
            // unwrapped, as creating an instance of it yields null.
            object record = Activator.CreateInstance(Nullable.GetUnderlyingType(type) ?? type, nonPublic: true)!;
            Fill(record, reader, serializer);
            return record;
        }

        /// <summary>
        /// Expects the reader on the opening brace or a comment before it, and leaves it on the
        /// matching closing brace. A struct arrives boxed, and the box itself is changed.
        /// </summary>
        public static void Fill(object record, JsonReader reader, JsonSerializer serializer)
        {
            // A comment may stand before the record, too.
            if (reader.TokenType == JsonToken.Comment)
                Next(reader);
            if (reader.TokenType != JsonToken.StartObject)
                throw new JsonSerializationException($"Expected an object for {record.GetType().Name} at '{reader.Path}', found {reader.TokenType}.");

            var fields = Known.GetOrAdd(record.GetType(), type => FieldResolver.FieldsOf(type).ToFrozenDictionary(field => field.Name));
            while (Next(reader) != JsonToken.EndObject)
            {
                string name = (string)reader.Value!;
                Next(reader);
                // Unknown names are skipped with all they contain. Null leaves a value type as it
                // is: an int field initialised to 5 stays 5, while a string field becomes null.
                if (!fields.TryGetValue(name, out var field))
                    reader.Skip();
                else if (reader.TokenType != JsonToken.Null || !field.FieldType.IsValueType)
                    field.SetValue(record, serializer.Deserialize(reader, field.FieldType));
            }
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

        /// <summary>
        /// Moves to the next token that is no comment. Throws at the end of the text, where Fill
        /// would otherwise wait for a closing brace forever.
        /// </summary>
        private static JsonToken Next(JsonReader reader)
        {
            do
            {
                if (!reader.Read())
                    throw new JsonReaderException($"The text ends inside '{reader.Path}'.");
            }
            while (reader.TokenType == JsonToken.Comment);
            return reader.TokenType;
        }
    }
}
