using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>The cache record for incremental builds: what the last successful build made, and from which sources.</summary>
/// <param name="Tool">Identifies the builder, client and engine: another version may make different files from the same sources.</param>
/// <param name="Sources">The hash of all source files.</param>
/// <param name="Files">The files, by their paths relative to the output folder.</param>
internal sealed partial record BuildRecord(string Tool, string Sources, Dictionary<string, BuildRecord.Entry> Files)
{
    /// <summary>The module ids of builder, client and engine. The compiler derives them from the assemblies' content.</summary>
    public static readonly string ThisTool = $"{typeof(BuildRecord).Module.ModuleVersionId} {typeof(Context).Module.ModuleVersionId} {typeof(Component).Module.ModuleVersionId}";

    internal sealed record Entry(string? Output, string Hash, string[] Inputs, string InputsHash);

    /// <summary>Reads the record. Returns null if there is none that this version of the tool can trust.</summary>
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
