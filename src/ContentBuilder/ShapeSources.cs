using System.Text.Json;
using System.Text.Json.Serialization;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder;

/// <summary>The folder that designers write in. What cannot be read from it becomes a problem, and the rest goes on.</summary>
internal sealed class ShapeSources(string folder)
{
    private static readonly JsonSerializerOptions json = new(JsonSerializerDefaults.Web)
    {
        AllowTrailingCommas = true,
        Converters = { new PlaceConverter() },
        NumberHandling = JsonNumberHandling.Strict,
        PropertyNameCaseInsensitive = false,
        ReadCommentHandling = JsonCommentHandling.Skip,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    public string Folder => folder;

    public Problems Problems { get; } = new();

    public SourceTables Tables { get; } = new(folder);

    public Release Release => field ??= Read<Release>("release.json") ?? new Release("1.0.0", "1.0.0.0", new DateTime(2026, 1, 1));

    /// <summary>The files of a kind, without folder and extension, in a fixed order.</summary>
    public IEnumerable<string> Names(string kind, string extension)
    {
        string path = Path.Combine(folder, kind);
        return Directory.Exists(path) ? Directory.GetFiles(path, "*" + extension).Select(file => Path.GetFileNameWithoutExtension(file)!).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>Reads a small description; none if it is missing or broken.</summary>
    /// <param name="file">Below the folder.</param>
    public T? Read<T>(string file) where T : class
    {
        try
        {
            using var stream = File.OpenRead(Path.Combine(folder, file));
            return JsonSerializer.Deserialize<T>(stream, json);
        }
        catch (JsonException error)
        {
            Problems.Add(file, (int)(error.LineNumber ?? -1) + 1, error.Message.Split(" Path: ")[0]);
        }
        catch (IOException error)
        {
            Problems.Add(file, 0, error.Message);
        }

        return null;
    }
}
