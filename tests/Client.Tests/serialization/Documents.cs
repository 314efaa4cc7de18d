/*
 * Builds parsers and composers for the tests and turns documents into Node trees and back. ReadAmf
 * and ReadJson wrap the bytes in a stream, pass a new parser through Attached and let a Node
 * deserialize itself; the two Write methods serialize a node into a memory stream and return its
 * content. No state is kept between calls.
 */
using System.Text;
using Pordex.Container;
using Pordex.Serialization;
using Json = Pordex.Serialization.Json;
using Tables = Pordex.Serialization.Amf;

namespace Quarn.Client.Tests.Serialization;

/// <summary>Reads and writes whole documents in both formats.</summary>
internal static class Documents
{
    public static byte[] FromHex(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    public static string ToHex(byte[] bytes) => BitConverter.ToString(bytes).Replace('-', ' ');

    public static IParser AmfParser(byte[] bytes, bool stringKeys = true) => Attached(new Tables.Parser(Stream(bytes), stringKeys, false, 128));

    public static IParser JsonParser(string json) => Attached(new Json.Parser(Stream(Encoding.UTF8.GetBytes(json))));

    public static Node ReadAmf(byte[] bytes, bool stringKeys = true) => new Node().Deserialize(AmfParser(bytes, stringKeys));

    public static Node ReadJson(string json) => new Node().Deserialize(JsonParser(json));

    public static byte[] WriteAmf(Node node, bool streamMode = false)
    {
        var stream = new MemoryStream();
        node.Serialize(new Tables.Composer(stream, false, streamMode, 128));
        return stream.ToArray();
    }

    public static string WriteJson(Node node)
    {
        var stream = new MemoryStream();
        node.Serialize(new Json.Composer(stream));
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    /// <summary>
    /// Read-only, with publiclyVisible set so that GetBuffer hands out the array itself; a stream
    /// from new MemoryStream(bytes) would refuse that.
    /// </summary>
    private static MemoryStream Stream(byte[] bytes) => new(bytes, 0, bytes.Length, false, publiclyVisible: true);

    private static IParser Attached(IParser parser)
    {
        ExchangerUtils.StateBuffer(parser);
        return parser;
    }
}
