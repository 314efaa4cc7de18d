using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Levels;

namespace Quarn.ContentBuilder;

/// <summary>Reads the JSON files of the content into records. They may have comments, but no member that their record lacks.</summary>
internal static partial class Descriptions
{
    private static readonly JsonSerializerOptions json = new(JsonSerializerDefaults.Web)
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

    public static T? Read<T>(byte[] content, string file, Problems problems) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(WithoutMark(content), json) ?? throw new JsonException("It describes nothing. Write its members between { and }.");
        }
        catch (JsonException error)
        {
            problems.Add(file, (int)(error.LineNumber ?? 0) + 1, Explain(error));
            return null;
        }
    }

    /// <summary>The line of a member, or of as much of the way to it as the file has.</summary>
    /// <param name="path">Names of members, and places in lists from 0.</param>
    public static int LineOf(byte[] content, ReadOnlySpan<object> path)
    {
        var text = WithoutMark(content);
        var reader = new Utf8JsonReader(text, new JsonReaderOptions { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        long position = 0;
        try
        {
            reader.Read();
            position = reader.TokenStartIndex;
            for (int i = 0; i < path.Length && Enter(ref reader, path[i]); i++)
                position = reader.TokenStartIndex;
        }
        catch (JsonException)
        {
            // Reading the file has told about it.
        }

        return text[..(int)position].Count((byte)'\n') + 1;
    }

    private static bool Enter(ref Utf8JsonReader reader, object step)
    {
        if (reader.TokenType is not (JsonTokenType.StartObject or JsonTokenType.StartArray))
            return false;
        for (int i = 0; reader.Read() && reader.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray); i++)
        {
            object here = reader.TokenType == JsonTokenType.PropertyName ? reader.GetString()! : i;
            if (here is string)
                reader.Read();
            if (here.Equals(step))
                return true;
            reader.Skip();
        }

        return false;
    }

    /// <summary>The library speaks of .NET types; designers need the members' names.</summary>
    private static string Explain(JsonException error)
    {
        string message = error.Message.Split(" Path: ")[0].Split(" LineNumber: ")[0];
        if (UnknownMember().Match(message) is { Success: true } unknown && typeof(Descriptions).Assembly.GetType(unknown.Groups[2].Value) is { } type)
        {
            string member = unknown.Groups[1].Value;
            return $"\"{member}\" means nothing here. {Spelling.Suggest(member, json.GetTypeInfo(type).Properties.Where(known => known.Set != null).Select(known => known.Name))}";
        }

        if (MissingMembers().Match(message) is { Success: true } missing)
            return $"{missing.Groups[1].Value.Replace('\'', '"')} is missing. Add it.";
        if (WrongKind().Match(message) is { Success: true } wrong)
            return $"{error.Path?.TrimStart('$', '.')} has a value of the wrong kind. Write {KindOf(wrong.Groups[1].Value)}.";
        return message;
    }

    private static string KindOf(string type) => type switch
    {
        "System.Single" or "System.Double" => "a number, with a decimal point and without quotes",
        "System.Int32" => "a whole number",
        "System.Boolean" => "true or false",
        "System.String" => "a text in quotes",
        "System.DateTime" => "a date such as \"2026-01-31T12:00:00\"",
        _ when type.EndsWith("[]", StringComparison.Ordinal) => "a list between [ and ]",
        _ when typeof(Descriptions).Assembly.GetType(type) is { IsEnum: true } choice => "one of " + string.Join(", ", Enum.GetValues(choice).Cast<object>().Select(value => JsonSerializer.Serialize(value, json))),
        _ => "it as the other files of this folder do",
    };

    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> content) => content.StartsWith(Encoding.UTF8.Preamble) ? content[Encoding.UTF8.Preamble.Length..] : content;

    [GeneratedRegex("property '(.*)' could not be mapped to any .NET member contained in type '(.*)'")]
    private static partial Regex UnknownMember();

    [GeneratedRegex(@"missing required properties.*: (.*?)\.?$")]
    private static partial Regex MissingMembers();

    [GeneratedRegex(@"could not be converted to (.*?)\.?$")]
    private static partial Regex WrongKind();
}
