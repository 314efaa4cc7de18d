/*
 * Proves that each typed reader in DeserializationUtils gets back what the matching
 * SerializationUtils writer wrote. The Scalars table names reader, written type and value; the
 * test finds the writer overload by reflection and sends the value in a list and, where possible,
 * under a key. Check then repeats each case in JSON and AMF, reading every element both through
 * the parser and through its state buffer.
 */
using Pordex.Serialization;
using Pordex.Share;
using Amf = Pordex.Serialization.Amf;
using Json = Pordex.Serialization.Json;

namespace Quarn.Client.Tests.Serialization;

public sealed class ScalarRoundTripTests
{
    /// <summary>The reader's name, the type that is written and a value at the edge of the reader's range.</summary>
    public static TheoryData<string, Type, object> Scalars => new()
    {
        { "Double", typeof(double), -0.1 },
        { "Float", typeof(float), 0.1f },
        { "Long", typeof(long), -(1L << 52) },
        { "Ulong", typeof(ulong), 1UL << 52 },
        { "Int", typeof(int), int.MinValue },
        { "Uint", typeof(uint), uint.MaxValue },
        { "Short", typeof(int), (int)short.MinValue },
        { "Ushort", typeof(int), (int)ushort.MaxValue },
        { "Byte", typeof(int), (int)byte.MaxValue },
        { "Sbyte", typeof(int), (int)sbyte.MinValue },
        { "Bool", typeof(bool), true },
        { "String", typeof(string), "Höhle" },
    };

    [Theory]
    [MemberData(nameof(Scalars))]
    public void EveryTypedReaderReadsWhatItsWriterWrote(string name, Type written, object value)
    {
        // For string the optional type and name equal the plain ones, so its second round repeats
        // the first and its third sends null to the ordinary reader.
        var optional = written.IsValueType ? typeof(Nullable<>).MakeGenericType(written) : written;
        var optionalName = written.IsValueType ? "Nullable" + name : name;
        foreach (var (reader, type, sent) in new (string, Type, object?)[] { (name, written, value), (optionalName, optional, value), (optionalName, optional, null) })
        {
            // Reflection picks the overload for the declared type; the boxed item alone could not
            // tell int from int?.
            Check(reader, sent, composer => SerializationUtils.Serialize(
                composer, new[] { sent }, (_, item) => Writer(typeof(IComposer), type)!.Invoke(null, [composer, item])));

            // Unsigned numbers have no keyed writer.
            if (Writer(typeof(IComposer), typeof(Utf8String), type) is { } keyed)
            {
                Check(reader, sent, composer => SerializationUtils.Serialize(
                    composer, new Dictionary<string, object?> { ["key"] = sent }, (_, item) => keyed.Invoke(null, [composer, new Utf8String("key", 0, -1), item])));
            }
        }
    }

    /// <summary>
    /// Compares the whole parameter list exactly. No match gives null, which the caller uses to
    /// leave out the keyed round, while two matches would throw.
    /// </summary>
    private static System.Reflection.MethodInfo? Writer(params Type[] parameters) => typeof(SerializationUtils).GetMethods()
        .SingleOrDefault(method => method.GetParameters().Select(parameter => parameter.ParameterType).SequenceEqual(parameters));

    /// <summary>Writes a container with one element in both formats, and reads it through the parser and through its buffer.</summary>
    private static void Check(string name, object? sent, Action<IComposer> write)
    {
        var reader = typeof(DeserializationUtils).GetMethod("Deserialize" + name)!;
        // The buffer readers share one name and differ in their by-reference result, so the typed
        // reader's return type selects the overload: int leads to the one taking an int by
        // reference.
        var bufferReader = typeof(DeserializationUtils).GetMethod("Deserialize", [typeof(StateBuffer), reader.ReturnType.MakeByRefType()])!;
        // Narrow types are written as int, so the boxed -32768 must become a short before it can
        // equal the reader's result. Convert.ChangeType cannot target Nullable, hence the
        // underlying type.
        var expected = sent is null ? null : Convert.ChangeType(sent, Nullable.GetUnderlyingType(reader.ReturnType) ?? reader.ReturnType);
        foreach (var json in new[] { true, false })
        {
            var stream = new MemoryStream();
            IComposer composer = json ? new Json.Composer(stream) : new Amf.Composer(stream, false, false, 128);
            // SerializationUtils is called directly here, without a Node in between, so the state
            // buffer is set up before the first write.
            ExchangerUtils.StateBuffer(composer);
            write(composer);

            var parser = json ? Documents.JsonParser(System.Text.Encoding.UTF8.GetString(stream.ToArray())) : Documents.AmfParser(stream.ToArray());
            var read = new List<object?>();
            parser.ParseValue();
            DeserializationUtils.GetElements(parser, _ =>
            {
                // After Invoke the second slot holds the by-reference result. With the typed
                // reader's result it makes two entries for the one element, hence the doubled
                // expected value.
                object?[] arguments = [parser.GetStateBuffer(), null];
                bufferReader.Invoke(null, arguments);
                read.AddRange([reader.Invoke(null, [parser]), arguments[1]]);
            });
            Assert.Equal([expected, expected], read);
        }
    }
}
