using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;
using Quarn.ContentBuilder.Texts;

namespace Quarn.ContentBuilder;

/// <summary>
/// Reads the content folder for one output or one run of the rules, and tracks what was read. What cannot be read is reported as a
/// problem, and the rest goes on. Paths are relative to the folder.
/// </summary>
internal sealed class Sources(SourceFiles files)
{
    private readonly SortedSet<string> inputs = new(StringComparer.Ordinal);
    private readonly Dictionary<(string File, Type Kind), object?> descriptions = [];
    private bool hasReadDamage;

    public Problems Problems { get; } = new();

    /// <summary>The files and folders that were asked for.</summary>
    public IReadOnlyCollection<string> Inputs => inputs;

    public SourceTables Tables => field ??= new SourceTables(this);

    public SourceTexts Texts => field ??= new SourceTexts(this);

    public Release Release => field ??= Release.Read(this);

    /// <summary>Runs a rule or makes an output. If it reads a damaged table, cell or link, what it finds counts as a follow-up.</summary>
    public void Run(Action<Sources> reader)
    {
        int first = Problems.All.Count;
        hasReadDamage = false;
        try
        {
            reader(this);
        }
        finally
        {
            if (hasReadDamage)
                Problems.Mark(first, ProblemKind.FollowUp);
        }
    }

    /// <summary>Called by the tables whenever they return damaged data.</summary>
    public void NoteDamage() => hasReadDamage = true;

    /// <summary>Whether there is such a file, or a folder with something in it.</summary>
    public bool Exists(string path)
    {
        if (!Path.HasExtension(path))
            return Files(path).Any();

        // Only the names of its folder matter, not what it holds.
        inputs.Add(path[..(path.LastIndexOf('/') + 1)] is { Length: > 0 } folder ? folder : path);
        return files.Find(path) != null;
    }

    /// <summary>The paths of all files in a folder and below it, in a fixed order.</summary>
    public IEnumerable<string> Files(string folder)
    {
        inputs.Add(folder + "/");
        return files.Below(folder + "/");
    }

    /// <summary>The names of the files in one folder, without folder and extension, in a fixed order.</summary>
    public IEnumerable<string> Names(string kind, string extension) => Files(kind)
        .Where(path => path.LastIndexOf('/') == kind.Length && path.EndsWith(extension, StringComparison.Ordinal))
        .Select(path => path[(kind.Length + 1)..^extension.Length]);

    /// <summary>The file's content, or null if it is missing. Reports no problem.</summary>
    public byte[]? Find(string file)
    {
        inputs.Add(file);
        return files.Find(file);
    }

    /// <summary>The file's content. Reports a problem and returns null if it is missing.</summary>
    public byte[]? Bytes(string file)
    {
        byte[]? content = Find(file);
        if (content == null)
            Problems.Add(file, 0, "The file is missing. Make it, perhaps as a copy of a neighbour.");
        return content;
    }

    /// <summary>Parses a JSON description. Reports a problem and returns null if it is missing or broken.</summary>
    /// <param name="isSound">Validates the parsed value, once, and reports why it rejects it.</param>
    public T? Read<T>(string file, Func<T, DescriptionCheck, bool>? isSound = null) where T : class
    {
        if (descriptions.TryGetValue((file, typeof(T)), out object? known))
            return (T?)known;
        var description = Problems.WhileReading(() =>
            Bytes(file) is { } content && Descriptions.Read<T>(content, file, Problems) is { } read && isSound?.Invoke(read, new DescriptionCheck(this, file)) != false ? read : null);
        descriptions[(file, typeof(T))] = description;
        return description;
    }

    /// <summary>The end of an error message about a missing file, with a suggested remedy.</summary>
    public string Lack(string file)
    {
        string name = Path.GetFileNameWithoutExtension(file), folder = file[..Math.Max(file.LastIndexOf('/'), 0)];
        string? near = Spelling.Nearest(name, Names(folder, Path.GetExtension(file)));
        return $"there is no {file}. {(near == null ? "Make it, perhaps as a copy of a neighbour." : $"Did you mean \"{near}\"?")}";
    }

    /// <summary>The line number of a member in a description; see <see cref="Descriptions.LineOf"/>.</summary>
    public int LineOf(string file, params ReadOnlySpan<object> path) => Find(file) is { } content ? Descriptions.LineOf(content, path) : 0;
}
