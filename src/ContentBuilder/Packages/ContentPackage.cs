using System.Reflection;
using System.Text;
using Newtonsoft.Json.Linq;
using Quarn.Generators.ContentTables;

namespace Quarn.ContentBuilder.Packages;

/// <summary>The game data of one version, and the files that the client finds in its package.</summary>
internal sealed class ContentPackage
{
    public const string ListFile = "AssetsModel.txt";

    private const int BytesInKilobyte = 1024;

    private static readonly Lazy<TableSchema> LazySchema = new(ReadSchema);

    public static TableSchema Schema => LazySchema.Value;

    public string Version { get; init; } = "1.0.0";

    public DateTimeOffset Date { get; init; } = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Rows by table key, cells by wire key.</summary>
    public Dictionary<string, List<Dictionary<string, object>>> Tables { get; } = [];

    /// <summary>Texts by language and key; see <see cref="LanguageFile.Write"/>.</summary>
    public Dictionary<string, Dictionary<string, string>> Languages { get; } = [];

    /// <summary>Bundles and other files, by the paths under which the client asks for them.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Returns all files, by their paths relative to the package or to a server's address.</summary>
    public SortedDictionary<string, byte[]> Build()
    {
        var files = new SortedDictionary<string, byte[]>(Files, StringComparer.Ordinal)
        {
            [VersionUtil.GetSettingsUrl(Version, "")] = TablesFile.Write(Schema, Tables),
        };
        foreach (var (language, texts) in Languages)
            files[VersionUtil.GetSettingsUrl(Version, language, "")] = LanguageFile.Write(Schema, texts);
        return files;
    }

    /// <summary>Writes the files and their list. Without the list, the client looks for each of them on a server.</summary>
    public void Write(string folder)
    {
        var files = Build();
        foreach (var (path, content) in files)
            AtomicFile.Write(Path.Combine(folder, path), content);
        AtomicFile.Write(Path.Combine(folder, ListFile), WriteList(Version, Date, files));
    }

    public static byte[] WriteList(string version, DateTimeOffset date, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var list = new JObject
        {
            ["deployVersion"] = version,
            ["creationDateUtc"] = date.ToUnixTimeSeconds(),
            ["assets"] = new JArray(files.OrderBy(file => file.Key, StringComparer.Ordinal).Select(file => new JObject
            {
                ["k"] = 1,
                ["s"] = true,
                ["kb"] = (file.Value.Length + BytesInKilobyte - 1) / BytesInKilobyte,
                ["p"] = file.Key,
            })),
        };
        return Encoding.UTF8.GetBytes(list.ToString().ReplaceLineEndings("\n"));
    }

    private static TableSchema ReadSchema()
    {
        using var reader = new StreamReader(Assembly.GetExecutingAssembly().GetManifestResourceStream("tables.schema")!);
        return TableSchema.Parse(reader.ReadToEnd());
    }
}
