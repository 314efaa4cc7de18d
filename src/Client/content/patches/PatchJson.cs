using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ObrelEngine;

/// <summary>The JSON of patches: members in their order, numbers as doubles, texts as they stand.</summary>
internal static class PatchJson
{
    private const int MaxDepth = 256;

    public static JObject Parse(string source)
    {
        using var reader = new JsonTextReader(new StringReader(source)) { DateParseHandling = DateParseHandling.None, MaxDepth = MaxDepth };
        return JObject.Load(reader);
    }

    /// <summary>True for the string "null", which deletes its target. JSON's own null is an error.</summary>
    public static bool Deletes(JToken value) => value is JValue { Value: "null" };

    public static IEnumerable<JProperty> Members(JToken value) =>
        (value as JObject ?? throw new ArgumentException($"{value.Path} is {TextOf(value)}, not an object")).Properties();

    public static string TextOf(JToken value) => value.ToString(Formatting.None);
}
