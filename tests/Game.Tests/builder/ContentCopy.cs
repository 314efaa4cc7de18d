using System.Globalization;
using System.Text;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Pipeline;

namespace Quarn.Game.Tests.Builder;

/// <summary>The game's own sources in memory, to plant mistakes in.</summary>
internal sealed class ContentCopy
{
    private static readonly SourceFiles Shipped = SourceFiles.Read(Folders.Sources);

    private readonly Dictionary<string, byte[]> files = Shipped.Paths.ToDictionary(path => path, path => Shipped.Find(path)!);

    public SourceFiles Files => new(files);

    /// <summary>Empty for a file that is not there.</summary>
    public string this[string file]
    {
        get => Encoding.UTF8.GetString(files.GetValueOrDefault(file, []));
        set => files[file] = Encoding.UTF8.GetBytes(value);
    }

    /// <param name="changes">
    /// Parted by "; ". In a table, rows go by their first cell: "table row column=value" (* for all rows), "table -row", or "table +whole,line".
    /// In any file: "file|old|new", where an empty old one adds a line, or "-file".
    /// </param>
    public ContentCopy Change(string changes)
    {
        foreach (string change in changes.Split("; "))
        {
            if (change.Split('|') is [var file, var old, var replacement])
                Replace(file, old, replacement);
            else if (change.Split(' ', 2) is [var table, var rest])
                ChangeTable($"tables/{table}.csv", rest);
            else
                Assert.True(files.Remove(change[1..]));
        }

        return this;
    }

    /// <summary>Runs a piece of the builder in the culture that the tool gives itself.</summary>
    public static T InBuildersCulture<T>(Func<T> work)
    {
        var culture = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            return work();
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    /// <summary>Without making anything.</summary>
    public Problem[] Check() => InBuildersCulture(() =>
    {
        var sources = new Sources(Files);
        foreach (var rule in Catalog.Rules)
            sources.Run(rule);
        return sources.Problems.Sorted.ToArray();
    });

    public Problem[] Make() => InBuildersCulture(() => Package.Make(Files).Problems.All.ToArray());

    public string LineOf(Problem problem) => this[problem.File].Split('\n').ElementAtOrDefault(problem.Line - 1) ?? "";

    public void Save(string folder)
    {
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        foreach (var (path, content) in files)
        {
            string file = Path.Combine(folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, content);
        }
    }

    private void Replace(string file, string old, string replacement)
    {
        int place = old.Length == 0 ? this[file].Length : this[file].IndexOf(old, StringComparison.Ordinal);
        Assert.True(place >= 0, $"{file} has no \"{old}\".");
        this[file] = this[file].Remove(place, old.Length).Insert(place, old.Length == 0 ? replacement + "\n" : replacement);
    }

    private void ChangeTable(string file, string change)
    {
        List<List<string>> lines = [.. this[file].TrimEnd('\n').Split('\n').Select(line => line.Split(',').ToList())];
        if (change[0] == '+')
            lines.Add([change[1..]]);
        else if (change[0] == '-')
            Assert.Equal(1, lines.RemoveAll(line => line[0] == change[1..]));
        else if (change.Split('=') is [var cell, var value])
        {
            int gap = cell.LastIndexOf(' ');
            SetCell(lines, cell[..gap], cell[(gap + 1)..], value);
        }

        this[file] = string.Concat(lines.Select(line => string.Join(',', line) + "\n"));
    }

    private static void SetCell(List<List<string>> lines, string row, string column, string value)
    {
        if (!lines[0].Contains(column))
        {
            foreach (var line in lines)
                line.Add(line == lines[0] ? column : "");
        }

        foreach (var line in row == "*" ? lines[1..] : [lines.Single(line => line[0] == row)])
            line[lines[0].IndexOf(column)] = value;
    }
}
