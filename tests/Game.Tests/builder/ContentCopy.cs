using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Pipeline;

namespace Quarn.Game.Tests.Builder;

/// <summary>
/// The game's own sources in memory, to plant mistakes in. A place in them is a file ("icons/coin.svg"), a table's row or cell
/// ("money Ticket", "money Ticket sort"), or a member of a JSON file ("levels/two_gates.json items.moss_m[0]").
/// </summary>
internal sealed partial class ContentCopy
{
    private static readonly SourceFiles Shipped = SourceFiles.Read(Folders.Sources);

    private readonly Dictionary<string, byte[]> files = Shipped.Paths.ToDictionary(path => path, path => Shipped.Find(path)!);

    public SourceFiles Files => new(files);

    /// <summary>Empty for a file that is not there.</summary>
    public string this[string file]
    {
        get => Encoding.UTF8.GetString(files.GetValueOrDefault(file, [])).TrimStart('\uFEFF');
        set => files[file] = Encoding.UTF8.GetBytes(value);
    }

    /// <param name="changes">
    /// Parted by "; ": "place=value" in the file's own syntax, or "-place" to take away a file or a row. The row * means all rows.
    /// A file, a column or a member that is not there is added.
    /// </param>
    public ContentCopy Change(string changes)
    {
        foreach (string change in changes.Split("; "))
        {
            var (file, part) = Split(change);
            string? value = change.Split('=', 2).ElementAtOrDefault(1);
            if (part.Length > 0 && IsTable(file))
                ChangeTable(file, part, value);
            else if (part.Length > 0)
                SetMember(file, part, value!);
            else if (value != null)
                this[file] = value;
            else
                Assert.True(files.Remove(file), $"There is no {file}.");
        }

        return this;
    }

    /// <summary>Fails unless one of the problems stands exactly at a place.</summary>
    /// <param name="words">Parts of the message, with " … " between them.</param>
    /// <param name="place">A table means its header. Changes mean the place of the first one.</param>
    public void AssertTold(IEnumerable<Problem> problems, string words, string place)
    {
        var (file, part) = Split(place.Split("; ")[0]);
        int line = !IsTable(file) ? Descriptions.LineOf(Encoding.UTF8.GetBytes(this[file]), Descriptions.StepsOf(part))
            : part.Length == 0 || place[0] == '-' ? 1
            : LineOf(file, part);
        string[] messages = [.. problems.Select(problem => problem.ToString())];
        Assert.True(messages.Any(message => message.StartsWith($"content/{file}({line}): ") && words.Split(" … ").All(message.Contains)),
            $"Nothing at {file}({line}) says: {words}\n{string.Join('\n', messages)}");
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

    private static (string File, string Part) Split(string change)
    {
        string[] words = change.Split('=')[0].TrimStart('-').Split(' ', 2);
        return (words[0].Contains('.') ? words[0] : $"tables/{words[0]}.csv", words.ElementAtOrDefault(1) ?? "");
    }

    private static bool IsTable(string file) => file.EndsWith(".csv");

    private void SetMember(string file, string path, string value)
    {
        Assert.True(files.ContainsKey(file), $"There is no {file}.");
        byte[] content = Encoding.UTF8.GetBytes(this[file]);
        string[] steps = Descriptions.StepsOf(path);
        var member = Descriptions.Seek(content, steps);
        int start = (int)member.TokenStartIndex;
        if (member.CurrentDepth == steps.Length)
        {
            member.Skip();
        }
        else
        {
            Assert.True(member.CurrentDepth == steps.Length - 1 && member.TokenType == JsonTokenType.StartObject, $"{file} has no {path}.");
            start = (int)member.BytesConsumed;
            value = $"\"{steps[^1]}\": {value}, ";
        }

        files[file] = [.. content[..start], .. Encoding.UTF8.GetBytes(value), .. content[(int)member.BytesConsumed..]];
    }

    private void ChangeTable(string file, string part, string? value)
    {
        var lines = LinesOf(file);
        if (value == null)
            lines.RemoveAt(RowOf(file, lines, part));
        else
            SetCells(file, lines, part, value);
        this[file] = string.Concat(lines.Select(line => string.Join(',', line) + "\n"));
    }

    private static void SetCells(string file, List<List<string>> lines, string part, string value)
    {
        int gap = part.LastIndexOf(' ');
        string row = part[..gap], column = part[(gap + 1)..];
        if (!lines[0].Contains(column))
        {
            foreach (var line in lines)
                line.Add(line == lines[0] ? column : "");
        }

        foreach (var line in row == "*" ? lines[1..].FindAll(line => line.Exists(cell => cell.Length > 0)) : [lines[RowOf(file, lines, row)]])
            line[lines[0].IndexOf(column)] = value;
    }

    /// <summary>Finds a row by its key or its id. Of two with the same one, the later counts: there the mistake is told.</summary>
    private static int RowOf(string file, List<List<string>> lines, string part)
    {
        int row = lines.FindLastIndex(line => lines[0].Zip(line).Any(cell => cell.First is "key" or "id" && $"{part} ".StartsWith($"{cell.Second} ")));
        Assert.True(row > 0, $"{file} has no row \"{part}\".");
        return row;
    }

    /// <summary>Where the row begins. Texts above it may have several lines.</summary>
    private int LineOf(string file, string part)
    {
        var lines = LinesOf(file);
        return 1 + lines.Take(RowOf(file, lines, part)).Sum(line => 1 + line.Sum(cell => cell.Count(letter => letter == '\n')));
    }

    private List<List<string>> LinesOf(string file) =>
        [.. Row().Matches(this[file].ReplaceLineEndings("\n").TrimEnd('\n') + "\n").Select(row => CommaOutsideQuotes().Split(row.Value[..^1]).Select(cell => NeedlessQuotes().Replace(cell, "$1")).ToList())];

    /// <summary>Lines that belong together. A quote that is never closed counts as a letter.</summary>
    [GeneratedRegex("""([^"\n]|"[^"]*"|"(?![^"]*"))*\n""", RegexOptions.ExplicitCapture)]
    private static partial Regex Row();

    [GeneratedRegex("""(?<=^([^"]*"[^"]*")*[^"]*),""", RegexOptions.ExplicitCapture)]
    private static partial Regex CommaOutsideQuotes();

    /// <summary>Some spreadsheets put every cell in quotes.</summary>
    [GeneratedRegex("""^"([^",\n]*)"$""")]
    private static partial Regex NeedlessQuotes();
}
