/*
 * Parses the file as AMF into a tree of nodes and writes the tree to standard output as JSON,
 * returning 0, or 1 with a message on standard error if one of the expected exceptions occurs.
 */
using Pordex.Container;
using Amf = Pordex.Serialization.Amf;
using Json = Pordex.Serialization.Json;

namespace Quarn.ContentBuilder;

/// <summary>Prints a table or language file as JSON.</summary>
internal static class Show
{
    public static int Run(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var tree = new Node().Deserialize(new Amf.Parser(file, useStringKeys: true, useEncoding: false, mapThreshold: 0));

            // Disposed, and so flushed, inside the try: a failing last write is still reported.
            using var output = new BufferedStream(Console.OpenStandardOutput());
            tree.Serialize(new Json.Composer(output));
            output.Write("\n"u8);
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentOutOfRangeException)
        {
            Console.Error.WriteLine($"{path}: {error.Message}");
            return 1;
        }
    }
}
