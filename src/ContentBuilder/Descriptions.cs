/*
 * Turns the bytes of a JSON file into a record, or the first thing that prevents it into one
 * problem with a line number and advice. Read checks the encoding, refuses nulls and then
 * deserializes; a JsonException ends the work and goes through Explain. Explain knows errors by
 * the wording of the library's messages, and passes on a message that it doesn't recognize. Seek
 * finds a path again in the same bytes, for LineOf and for quoting a wrong value. Offsets count
 * from after the byte order mark, so they fit only what WithoutMark returns.
 */
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using System.Text.Unicode;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Levels;

namespace Quarn.ContentBuilder;

/// <summary>Parses the content's JSON files into records. Comments are allowed; unknown members are errors.</summary>
internal static partial class Descriptions
{
    /// <summary>
    /// The web defaults give camel case names, but also accept numbers in quotes and names in any
    /// case. The options below take both back: "plates" is read, while "Plates" is an unknown
    /// member.
    /// </summary>
    private static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        AllowDuplicateProperties = false,
        AllowTrailingCommas = true,
        Converters = { new PlaceConverter() },
        NumberHandling = JsonNumberHandling.Strict,
        PropertyNameCaseInsensitive = false,
        ReadCommentHandling = JsonCommentHandling.Skip,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>
    /// Must accept the same comments and trailing commas as Json, or RefuseNull would reject files
    /// that the deserializer can read.
    /// </summary>
    private static readonly JsonReaderOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    public static T? Read<T>(byte[] content, string file, Problems problems) where T : class
    {
        if (!Utf8.IsValid(content))
        {
            problems.Add(file, 1, "The file is not in UTF-8. Save it in that encoding.");
            return null;
        }

        try
        {
            // This comes first for the sake of syntax errors too: thrown by the bare reader they
            // have no Path, by which Explain knows them and adds its hint about commas and
            // brackets.
            RefuseNull(WithoutMark(content));
            return JsonSerializer.Deserialize<T>(WithoutMark(content), Json);
        }
        catch (JsonException error)
        {
            problems.Add(file, (int)(error.LineNumber ?? 0) + 1, Explain(error, content));
            return null;
        }
    }

    /// <summary>The line number of a member, or of the deepest part of its path that the file has.</summary>
    /// <param name="path">Member names and zero-based list indexes.</param>
    public static int LineOf(byte[] content, ReadOnlySpan<object> path) => WithoutMark(content)[..(int)Seek(content, path).TokenStartIndex].Count((byte)'\n') + 1;

    /// <summary>The line that an error message of an engine parser refers to, by line number or by a path like "root.children[2]".</summary>
    public static int LineOfComplaint(byte[] content, string complaint) =>
        LineInComplaint().Match(complaint) is { Success: true } line ? int.Parse(line.Groups[1].Value) + 1 : LineOf(content, StepsOf(PathInComplaint().Match(complaint).Groups[1].Value));

    /// <param name="path">Such as "$.piles[0].radii".</param>
    public static string[] StepsOf(string path) => path.Split(['$', '.', '[', ']', '\''], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Throws at any JSON null, which the deserializer would accept in any list.</summary>
    private static void RefuseNull(ReadOnlySpan<byte> text)
    {
        for (var reader = new Utf8JsonReader(text, Lenient); reader.Read();)
        {
            // The newlines before the token give its line counted from 0, as JsonException has it:
            // a null in the third line has 2 before it.
            if (reader.TokenType == JsonTokenType.Null)
                throw new JsonException("null says nothing. Write a value, or leave it out.", null, text[..(int)reader.TokenStartIndex].Count((byte)'\n'), null);
        }
    }

    /// <summary>A reader at the value that the path leads to, or at the deepest part of the path that the file has.</summary>
    public static Utf8JsonReader Seek(byte[] content, scoped ReadOnlySpan<object> path)
    {
        var reached = new Utf8JsonReader(WithoutMark(content), Lenient);
        try
        {
            reached.Read();
            // The reader is a struct, so this copies its position. A failed Enter may leave reader
            // at the end of an object or list, while reached stays at the last step that was
            // found.
            var reader = reached;
            for (int i = 0; i < path.Length && Enter(ref reader, path[i]); i++)
                reached = reader;
        }
        catch (JsonException)
        {
            // Reading the file has told about it.
        }

        return reached;
    }

    /// <summary>
    /// Moves the reader from the start of an object or list to the value of the child that the step
    /// names. The caller must not go on with the reader after a false result.
    /// </summary>
    private static bool Enter(ref Utf8JsonReader reader, object step)
    {
        if (reader.TokenType is not (JsonTokenType.StartObject or JsonTokenType.StartArray))
            return false;
        for (int i = 0; reader.Read() && reader.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray); i++)
        {
            object here = reader.TokenType == JsonTokenType.PropertyName ? reader.GetString()! : i;
            if (here is string)
                reader.Read();
            // Compared as texts, because StepsOf gives strings even for indexes, while callers may
            // pass an int: "$.piles[0].radii" becomes piles, 0 and radii, and the 0 matches the
            // count i.
            if (here.ToString() == step.ToString())
                return true;
            // Passes over a whole nested object or list, so the next end token that the loop sees
            // is that of the container being searched.
            reader.Skip();
        }

        return false;
    }

    /// <summary>Rewords a JSON error: the library's message names .NET types, but designers need the members' names.</summary>
    private static string Explain(JsonException error, byte[] content)
    {
        // Cuts off the position that the library appends. Errors of the bare reader have a
        // LineNumber there but no Path, hence the second split.
        string message = error.Message.Split(" Path: ")[0].Split(" LineNumber: ")[0];
        if (UnknownMember().Match(message) is { Success: true } unknown && typeof(Descriptions).Assembly.GetType(unknown.Groups[2].Value) is { } type)
        {
            string name = unknown.Groups[1].Value;
            return $"\"{name}\" means nothing here. {Spelling.Suggest(name, Json.GetTypeInfo(type).Properties.Where(known => known.Set != null).Select(known => known.Name))}";
        }

        if (MissingMembers().Match(message) is { Success: true } missing)
            return $"{missing.Groups[1].Value.Replace('\'', '"')} is missing. Add it.";
        // Some messages name no member, so the path's last step is used: radii for
        // "$.piles[0].radii", and an empty text without a path.
        string member = StepsOf(error.Path ?? "").LastOrDefault("");
        if (DuplicateMember().Match(message) is { Success: true } twice)
            return $"\"{(twice.Groups[1].Success ? twice.Groups[1].Value : member)}\" stands twice. Rename one, or remove it.";
        if (WrongKind().Match(message) is { Success: true } wrong)
            return $"{error.Path?.TrimStart('$', '.')} is {ValueAt(content, error.Path ?? "")}, needs {KindOf(wrong.Groups[1].Value, member)}. Write it so.";

        // What the reader itself throws knows no member.
        return error.Path == null && error.BytePositionInLine != null ? $"{message} Look for a missing comma, quote or bracket here or just before." : message;
    }

    private static string ValueAt(byte[] content, string path)
    {
        var reader = Seek(content, StepsOf(path));
        return JsonElement.ParseValue(ref reader).GetRawText().ReplaceLineEndings(" ");
    }

    /// <param name="type">The member's type, or the record that takes the member in its constructor.</param>
    private static string KindOf(string type, string member) => type switch
    {
        "System.Single" or "System.Double" => "a number, with a decimal point and without quotes",
        "System.Int32" => "a whole number",
        "System.Boolean" => "true or false",
        "System.String" => "a text in quotes",
        "System.DateTime" => "a date such as \"2026-01-31T12:00:00\"",
        _ when type.EndsWith("[]", StringComparison.Ordinal) => "a list between [ and ]",
        _ when typeof(Descriptions).Assembly.GetType(type) is { IsEnum: true } choice => "one of " + string.Join(", ", Enum.GetValues(choice).Cast<object>().Select(value => JsonSerializer.Serialize(value, Json))),
        _ when typeof(Descriptions).Assembly.GetType(type)?.GetProperty(member, BindingFlags.IgnoreCase | BindingFlags.Instance | BindingFlags.Public) is { } own =>
            KindOf(own.PropertyType.FullName!, ""),
        _ => "the form that it has in the other files of this folder",
    };

    /// <summary>
    /// The JSON reader refuses a byte order mark. The mark holds no newline, so line numbers stay
    /// the same without it.
    /// </summary>
    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> content) => content.StartsWith(Encoding.UTF8.Preamble) ? content[Encoding.UTF8.Preamble.Length..] : content;

    [GeneratedRegex(@"LineNumber: (\d+)")]
    private static partial Regex LineInComplaint();

    [GeneratedRegex(@", ([\w.\[\]]+): ")]
    private static partial Regex PathInComplaint();

    [GeneratedRegex("property '(.*)' could not be mapped to any .NET member contained in type '(.*)'")]
    private static partial Regex UnknownMember();

    /// <summary>
    /// The plural form leaves group 1 unmatched, and Explain then takes the name from the path.
    /// </summary>
    [GeneratedRegex("^Duplicate propert(?:y '(.*?)'|ies)")]
    private static partial Regex DuplicateMember();

    [GeneratedRegex(@"missing required properties.*: (.*?)\.?$")]
    private static partial Regex MissingMembers();

    [GeneratedRegex(@"could not be converted to (.*?)\.?$")]
    private static partial Regex WrongKind();
}
