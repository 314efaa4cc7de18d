/*
 * Reads lists and dictionaries from a parser, either through callbacks for keys and values or
 * through an IDeserializer that can fill an existing collection. Each collection reader first
 * calls Opens, which parses the first value of a fresh document and sorts out null and wrong data.
 * An ElementWalk then moves the parser from element to element, and each must be read completely
 * before the next step. When the walk fails, the reader throws and the collection read so far is
 * not returned.
 */
namespace Pordex.Serialization;

// Readers of whole lists and dictionaries. Null gives null.
public static partial class DeserializationUtils
{
    /// <summary>
    /// The callback finds each element in the parser's buffer, with the element's index in
    /// KeyAndIndex.
    /// </summary>
    public static T? Deserialize<T, TValue>(IParser parser, Func<IParser, TValue> onGetValue)
        where T : class, ICollection<TValue>, new()
    {
        if (!Opens(parser, EParseValueResult.ListStart, typeof(T), typeof(TValue)))
            return null;

        var list = new T();
        var elements = new ElementWalk(parser, Buffer(parser), EParseValueResult.ListStart);
        while (elements.MoveNext())
            list.Add(onGetValue(parser));

        return elements.Failed ? throw BrokenList(typeof(T), typeof(TValue)) : list;
    }

    /// <exception cref="ArgumentException">A key occurs twice.</exception>
    public static T? Deserialize<T, TKey, TVal>(IParser parser, Func<IParser, TKey> onGetKey, Func<IParser, TVal> onGetValue)
        where T : class, IDictionary<TKey, TVal>, new()
    {
        if (!Opens(parser, EParseValueResult.ObjectStart, typeof(T), typeof(TKey), typeof(TVal)))
            return null;

        var dictionary = new T();
        var members = new ElementWalk(parser, Buffer(parser), EParseValueResult.ObjectStart);
        // Arguments are evaluated from left to right, so the key is taken before the value. That
        // order matters, because reading a nested object or list puts its own keys or indexes into
        // the same buffer.
        while (members.MoveNext())
            dictionary.Add(onGetKey(parser), onGetValue(parser));

        return members.Failed ? throw BrokenDictionary(typeof(T), typeof(TKey), typeof(TVal)) : dictionary;
    }

    /// <summary>
    /// Only adds the cast: a result of another type than T throws InvalidCastException.
    /// </summary>
    public static T? GenericDeserialize<T>(IParser parser, IDeserializer deserializer, object? deserializable) =>
        (T?)deserializer.Deserialize(parser, deserializable);

    /// <summary>Reads into the given list, which is emptied first, or into a new one.</summary>
    public static T? GenericDeserializeList<T, TValue>(IParser parser, IDeserializer deserializer, T? deserializable)
        where T : class, ICollection<TValue?>, new()
        where TValue : class, new()
    {
        if (!Opens(parser, EParseValueResult.ListStart, deserializer.GetType(), typeof(TValue)))
            return null;

        var list = deserializable ?? new T();
        // Reached only when there is a list to read, so a null in the data returns null and leaves
        // the given list as it was.
        list.Clear();
        var elements = new ElementWalk(parser, Buffer(parser), EParseValueResult.ListStart);
        while (elements.MoveNext())
            list.Add((TValue?)deserializer.Deserialize(parser, new TValue()));

        return elements.Failed ? throw BrokenList(deserializer.GetType(), typeof(TValue)) : list;
    }

    /// <summary>Reads into the given dictionary, whose other entries stay, or into a new one.</summary>
    public static T? GenericDeserializeDictionary<T, TValue>(IParser parser, IDeserializer deserializer, T? deserializable)
        where T : class, IDictionary<string, TValue?>, new()
        where TValue : class, new()
    {
        if (!Opens(parser, EParseValueResult.ObjectStart, deserializer.GetType(), typeof(string), typeof(TValue)))
            return null;

        var dictionary = deserializable ?? new T();
        var buffer = Buffer(parser);
        var members = new ElementWalk(parser, buffer, EParseValueResult.ObjectStart);
        while (members.MoveNext())
        {
            // Copied to a string before the value is read, since members of a nested object
            // overwrite KeyAndIndex.
            var key = buffer.KeyAndIndex.ToString();
            // An existing entry is read into in place. With entries a and b given and b and c in
            // the data, a stays, b is passed on for updating and c starts from a new TValue. A key
            // that occurs twice is read into the first result and does not throw.
            var known = dictionary.TryGetValue(key, out var value) ? value : null;
            dictionary[key] = (TValue?)deserializer.Deserialize(parser, known ?? new TValue());
        }

        return members.Failed ? throw BrokenDictionary(deserializer.GetType(), typeof(string), typeof(TValue)) : dictionary;
    }

    /// <summary>Tells whether the current value has elements to read; false for null.</summary>
    private static bool Opens(IParser parser, EParseValueResult start, params ReadOnlySpan<Type> types)
    {
        var buffer = Buffer(parser);
        // Undefined means that no step has been made, so this is the root value and has to be
        // parsed here. A nested value was already parsed by the surrounding walk.
        var isFirst = buffer.lastResult == EParseValueResult.Undefined;
        if (isFirst)
            parser.ParseValue();

        // Null comes before the other checks because it is a scalar and would fail the test for
        // the start of a container.
        if (buffer.valueType == EBufferValueType.Null)
            return false;

        // Only the root is checked for the kind of container here. A nested object where a list is
        // wanted passes this method, and the first MoveNext then fails on it.
        if (isFirst && buffer.lastResult != start)
        {
            var wanted = start == EParseValueResult.ListStart ? "list" : "object";
            throw new InvalidDataException($"{Reader(types)}:  First data not {wanted}! stateBuffer={buffer}");
        }

        // Catches a nested scalar: a number in place of a list has the value type Integer or Real,
        // while a container leaves it Undefined.
        if (buffer.valueType != EBufferValueType.Undefined)
            throw new InvalidDataException($"{Reader(types)} stateBuffer.ValueType isn't Undefined!");

        return true;
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression.
    /// </summary>
    private static InvalidDataException BrokenList(params ReadOnlySpan<Type> types) =>
        new($"{Reader(types)}: ParseElementResult == Error!");

    private static InvalidDataException BrokenDictionary(params ReadOnlySpan<Type> types) =>
        new($"{Reader(types)}: ParseElementResult == Error");

    /// <summary>
    /// Type names appear in full, as in Deserialize&lt;System.String, System.Int32&gt;().
    /// </summary>
    private static string Reader(ReadOnlySpan<Type> types) => $"Deserialize<{string.Join<Type>(", ", types.ToArray())}>()";
}
