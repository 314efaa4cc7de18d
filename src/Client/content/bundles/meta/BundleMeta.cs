using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace ObrelBundles;

/// <summary>The JSON format of the bundles' metadata. A missing or null member keeps its default.</summary>
internal static class BundleMeta
{
    private static readonly JsonSerializerSettings format_ = new()
    {
        // For the "x" and "y" of vectors; the records' own fields are named like their keys.
        ContractResolver = new DefaultContractResolver { NamingStrategy = new CamelCaseNamingStrategy() },
        DateParseHandling = DateParseHandling.None,
        NullValueHandling = NullValueHandling.Ignore,
    };

    public static T? Parse<T>(string json, string what) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(json, format_);
        }
        catch (JsonException failure)
        {
            Log.Warning("Unable to read {0}: {1}", what, failure.Message);
            return null;
        }
    }

    public static string Write(object meta) => JsonConvert.SerializeObject(meta, format_);
}
