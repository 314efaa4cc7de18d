namespace Pordex.Serialization;

/// <summary>
/// Iterates over the objects and lists that a parser finds and converts their values. Readers get each element with its key and value in
/// the parser's buffer and never call the parser themselves.
/// </summary>
public static partial class DeserializationUtils
{
    private static readonly Action<IParser> stub_ = Stub;

    /// <summary>Hands each element of the current list or object to the callback; a scalar has none.</summary>
    /// <remarks>The callback must read a list or object to its end, or skip it with <see cref="Stub"/>.</remarks>
    public static void GetElements(IParser parser, Action<IParser>? onGetElement)
    {
        var buffer = Buffer(parser);
        if (buffer.lastResult is not (EParseValueResult.ListStart or EParseValueResult.ObjectStart))
            return;

        var elements = new ElementWalk(parser, buffer, buffer.lastResult);
        while (elements.MoveNext())
            onGetElement?.Invoke(parser);

        if (elements.Failed)
            throw new InvalidDataException("GetElements: by ParseElementResult.Error");
    }

    /// <summary>Skips the current value, whatever its depth.</summary>
    public static void Stub(IParser parser)
    {
        if (Buffer(parser).lastResult == EParseValueResult.Undefined)
            parser.ParseValue();

        GetElements(parser, stub_);
    }

    /// <summary>
    /// Reads the current object through the deserializer's callback, into the given instance or a new one. Null gives null.
    /// </summary>
    public static object? Deserialize(IParser parser, IDeserializer deserializer, object? deserializable)
    {
        var buffer = Buffer(parser);
        if (buffer.lastResult == EParseValueResult.Undefined)
            parser.ParseValue();

        if (buffer.valueType == EBufferValueType.Null)
            return null;

        if (buffer.lastResult is not (EParseValueResult.ListStart or EParseValueResult.ObjectStart))
            throw new InvalidDataException($"Deserialize {deserializer.GetType()}: First data not object! (stateBuffer={buffer})");

        var instance = deserializable ?? Activator.CreateInstance(deserializer.GetTargetType())!;
        var members = new ElementWalk(parser, buffer, EParseValueResult.ObjectStart);
        while (members.MoveNext())
            instance = deserializer.DeserializationCallback(parser, instance);

        if (members.Failed)
            throw new InvalidDataException($"Deserialize {deserializer.GetType()}: ParseElementResult == Error! (stateBuffer={buffer})");

        return instance;
    }

    private static StateBuffer Buffer(IParser parser) =>
        parser.GetStateBuffer() ?? throw new InvalidOperationException("StateBuffer is null!");
}
