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
    /// Parted by "; ": "place=value" as the file would have it, where the row * means all rows, or "-place" to take away a file or a row.
    /// A file, a column or a member that is not there is added.
    /// </param>
    public ContentCopy Change(string changes)
    {
        foreach (string change in changes.Split("; "))
        {
            bool isRemoval = change[0] == '-';
            string value = change[(change.IndexOf('=') + 1)..];
            var (file, part) = Split(isRemoval ? change[1..] : change[..^(value.Length + 1)]);
            if (part.Length == 0 && isRemoval)
                Assert.True(files.Remove(file), $"There is no {file}.");
            else if (part.Length == 0)
                this[file] = value;
            else if (!file.EndsWith(".csv"))
                SetMember(file, part, value);
            else if (isRemoval)
                ChangeTable(file, lines => lines.RemoveAt(RowOf(file, lines, part)));
            else
                ChangeTable(file, lines => SetCells(file, lines, part, value));
        }

        return this;
    }

    /// <summary>Fails unless one of the problems stands exactly at a place.</summary>
    /// <param name="words">Parts of the message, with " … " between them.</param>
    /// <param name="place">A table without a row means its header. A change means the place that it has changed.</param>
    public void AssertTold(IEnumerable<Problem> problems, string words, string place)
    {
        var (file, part) = Split(place.Split("; ")[0].Split('=')[0].TrimStart('-'));
        int line = !file.EndsWith(".csv") ? Descriptions.LineOf(files[file], Descriptions.StepsOf(part))
            : part.Length == 0 || place[0] == '-' ? 1
            : RowOf(file, LinesOf(file), part) + 1;
        string[] messages = [.. problems.Select(problem => problem.ToString())];
        Assert.True(messages.Any(message => message.StartsWith($"content/{file}({line}): ") && words.Split(" … ").All(message.Contains)),
            $"Not told at {file}({line}): {words}\n{string.Join('\n', messages)}");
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

    private static (string File, string Part) Split(string place)
    {
        string[] words = place.Split(' ', 2);
        return (words[0].Contains('.') ? words[0] : $"tables/{words[0]}.csv", words.ElementAtOrDefault(1) ?? "");
    }

    private void SetMember(string file, string path, string value)
    {
        byte[] content = Encoding.UTF8.GetBytes(this[file]);
        string[] steps = Descriptions.StepsOf(path);
        var member = Descriptions.Seek(content, steps);
        int start = (int)member.TokenStartIndex;
        if (member.CurrentDepth < steps.Length)
        {
            Assert.True(member.CurrentDepth == steps.Length - 1 && member.TokenType == JsonTokenType.StartObject, $"{file} has no {path}.");
            start = (int)member.BytesConsumed;
            value = $"\"{steps[^1]}\": {value}, ";
        }
        else
        {
            member.Skip();
        }

        files[file] = [.. content[..start], .. Encoding.UTF8.GetBytes(value), .. content[(int)member.BytesConsumed..]];
    }

    private void ChangeTable(string file, Action<List<List<string>>> change)
    {
        var lines = LinesOf(file);
        change(lines);
        this[file] = string.Concat(lines.Select(line => string.Join(',', line) + "\n"));
    }

    private List<List<string>> LinesOf(string file) => [.. this[file].ReplaceLineEndings("\n").TrimEnd('\n').Split('\n').Select(line => CommaOutsideQuotes().Split(line).ToList())];

    /// <summary>Rows go by their key or id. Of two with the same one, the later counts: that is where it is a mistake.</summary>
    private static int RowOf(string file, List<List<string>> lines, string part)
    {
        int row = lines.FindLastIndex(line => lines[0].Zip(line).Any(cell => cell.First is "key" or "id" && $"{part} ".StartsWith($"{cell.Second} ")));
        Assert.True(row > 0, $"{file} has no row \"{part}\".");
        return row;
    }

    private static void SetCells(string file, List<List<string>> lines, string part, string value)
    {
        string column = part[(part.LastIndexOf(' ') + 1)..];
        if (!lines[0].Contains(column))
        {
            foreach (var line in lines)
                line.Add(line == lines[0] ? column : "");
        }

        foreach (var line in part[0] == '*' ? lines[1..] : [lines[RowOf(file, lines, part)]])
            line[lines[0].IndexOf(column)] = value;
    }

    [GeneratedRegex("""(?<=^([^"]*"[^"]*")*[^"]*),""", RegexOptions.ExplicitCapture)]
    private static partial Regex CommaOutsideQuotes();
}
