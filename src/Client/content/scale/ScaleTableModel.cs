using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using CsvHelper;

namespace ScaleTablesModule;

/// <summary>One file of values by level. Of a damaged file it has the lines before the damage.</summary>
public sealed class ScaleTableModel
{
    public readonly int maxLevel;

    private static readonly CsvReaderOptions format_ = new() { HasHeader = false, Separator = ',' };

    private readonly Dictionary<string, ScaleEntry> entries_ = [];
    private readonly Dictionary<Type, Dictionary<int, ScaleEntry>> cache_ = [];
    private readonly Content content_;

    public ScaleTableModel(Content content, ScaleTableEntry tableEntry, string path)
    {
        maxLevel = tableEntry.MaxLevel;
        content_ = content;
        try
        {
            Read(path);
        }
        catch (Exception failure)
        {
            IsDamaged = true;
            Exc.Report(ExcMap.RUNTIME_ERROR, "Unable to read scale table " + tableEntry, failure);
        }
    }

    /// <summary>The file could not be read to its end.</summary>
    public bool IsDamaged { get; }

    public bool TryGetEntry(string key, [NotNullWhen(true)] out ScaleEntry? entry) => entries_.TryGetValue(key, out entry);

    /// <summary>The lines whose key is the tech title of a row, by that row's id. The map is made once and shared.</summary>
    public Dictionary<int, ScaleEntry> GetMap<T>() where T : ContentItem
    {
        if (cache_.TryGetValue(typeof(T), out var map))
            return map;
        map = cache_[typeof(T)] = [];
        var rows = content_.GetTechTitled<T>();
        foreach (var entry in entries_.Values)
        {
            if (!rows.TryGetValue(entry.key, out var row))
                continue;
            entry.id = row.intKey;
            map[entry.id] = entry;
        }

        return map;
    }

    private void Read(string path)
    {
        using var file = File.OpenRead(path);
        using var line = CsvReader.Create(file, format_);
        while (line.Read())
        {
            // A network's login page comes with the same status as the real file, and may read as a key without values.
            var key = line.GetString(0);
            if (key.AsSpan().TrimStart().StartsWith('<'))
                throw new InvalidDataException("The file is a web page.");
            var values = new float[line.FieldCount - 1];
            for (var i = 0; i < values.Length; i++)
                values[i] = float.Parse(line.GetString(i + 1), NumberStyles.Float, CultureInfo.InvariantCulture);
            entries_[key] = new ScaleEntry(key, values);
        }
    }
}
