using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>What the last good build has made, and from what.</summary>
/// <param name="Tool">Another builder, client or engine may make other files of the same sources.</param>
/// <param name="Sources">The hash of all of them.</param>
/// <param name="Files">By their paths below the output folder.</param>
internal sealed partial record BuildRecord(string Tool, string Sources, Dictionary<string, BuildRecord.Entry> Files)
{
    /// <summary>The compiler derives these ids from the assemblies' content.</summary>
    public static readonly string ThisTool = $"{typeof(BuildRecord).Module.ModuleVersionId} {typeof(Context).Module.ModuleVersionId} {typeof(Component).Module.ModuleVersionId}";

    internal sealed record Entry(string Hash, string[] Inputs, string InputsHash);

    /// <summary>None if there is no record that this tool can trust.</summary>
    public static BuildRecord? Read(string path)
    {
        try
        {
            return File.Exists(path) && JsonSerializer.Deserialize(File.ReadAllBytes(path), Json.Default.BuildRecord) is { } record && record.Tool == ThisTool ? record : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public void Write(string path) => AtomicFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(this, Json.Default.BuildRecord));

    // Generated, since reflection would take longer than all the rest of a build that has nothing to do.
    [JsonSerializable(typeof(BuildRecord))]
    private sealed partial class Json : JsonSerializerContext;
}
