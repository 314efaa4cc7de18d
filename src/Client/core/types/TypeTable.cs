using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>
/// The client's extension points as written down in "type-table.txt", whose order decides who comes first among equals.
/// Classes are resolved by name when their family is first asked for; a name without a class is left out.
/// </summary>
internal static class TypeTable
{
    private const string Classes = "classes of ";
    private const string Marked = "marked ";
    private const string Methods = "methods ";

    private static readonly Assembly client_ = typeof(TypeTable).Assembly;
    private static readonly Lazy<Dictionary<string, List<string>>> sections_ = new(Read);
    private static readonly Dictionary<Type, List<KeyValuePair<string, Type>>> resolved_ = [];

    /// <summary>Every heading with its entries.</summary>
    public static IReadOnlyDictionary<string, List<string>> Sections => sections_.Value;

    /// <summary>The concrete classes of a base, by id text or full name.</summary>
    public static Dictionary<string, Type> GetClasses(Type asked) => Resolve(asked, Classes);

    /// <summary>The classes that have an attribute, by full name.</summary>
    public static Dictionary<string, Type> GetMarkedClasses(Type marker) => Resolve(marker, Marked);

    /// <summary>The methods that have an attribute; an entry is null where a listed class or its method is missing.</summary>
    public static List<MethodInfo?> GetMethods(Type marker, BindingFlags flags)
    {
        var entries = EntriesOf(marker, Methods);
        if (entries.Count == 0)
            return [];

        // Methods are listed under the short names of their classes, none of which two classes share.
        var owners = client_.GetTypes().ToLookup(type => type.Name);
        return
        [
            .. entries.Select(entry => entry.Split('.')).Select(parts => owners[parts[0]].FirstOrDefault()?.GetMethod(parts[1], flags)),
        ];
    }

    private static Dictionary<string, Type> Resolve(Type asked, string kind)
    {
        if (!resolved_.TryGetValue(asked, out var found))
        {
            found = [];
            foreach (var entry in EntriesOf(asked, kind))
            {
                var parts = entry.Split(" = ");
                if (client_.GetType(parts[^1]) is { } type)
                    found.Add(new(parts[0], type));
            }

            resolved_.Add(asked, found);
        }

        var map = new Dictionary<string, Type>(found.Count);
        foreach (var (key, type) in found)
            map.Add(key, type);
        return map;
    }

    private static List<string> EntriesOf(Type asked, string kind) =>
        asked.Assembly == client_ && Sections.TryGetValue(kind + asked.FullName, out var entries) ? entries : [];

    private static Dictionary<string, List<string>> Read()
    {
        using var reader = new StreamReader(client_.GetManifestResourceStream("type-table.txt")!);
        var read = new Dictionary<string, List<string>>();
        List<string> section = [];
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith(' '))
                section.Add(line.Trim());
            else
                read.Add(line, section = []);
        }

        return read;
    }
}
