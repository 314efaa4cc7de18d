using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace BramselCommon;

/// <summary>
/// A key-value store, indexed by the short name of the value's type and by key. A value stays JSON until it is requested as a type, so names in
/// the file never choose a class.
/// </summary>
public sealed class KeyValueDataHolder
{
    public Dictionary<string, Dictionary<string, JToken>> data = [];

    private static readonly JsonSerializer serializer_ = JsonSerializer.Create(new JsonSerializerSettings
    {
        Culture = CultureInfo.InvariantCulture,
        DateParseHandling = DateParseHandling.None,
        MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
    });

    /// <summary>Parses a store from JSON. Returns null if the text is not a valid store.</summary>
    public static KeyValueDataHolder? TryParse(string json)
    {
        // The JSON reader would skip a lost disk sector like white space.
        if (json.Contains('\0'))
            return null;
        try
        {
            using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
            if (JObject.Load(reader)[nameof(data)] is not JObject types)
                return null;
            var holder = new KeyValueDataHolder();
            foreach (var (type, values) in types)
            {
                if (values is not JObject byKey)
                    return null;
                holder.data[type] = byKey.Properties().ToDictionary(value => value.Name, value => value.Value);
            }

            return holder;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public string ToJson()
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture);
        serializer_.Serialize(text, this);
        return text.ToString();
    }

    public bool HasValue<T>(string key) => data.TryGetValue(typeof(T).Name, out var values) && values.ContainsKey(key);

    /// <summary>Returns the stored value, or the default if it is missing. Throws if it cannot be converted to <typeparamref name="T"/>.</summary>
    public T? GetValue<T>(string key, bool silent)
    {
        if (data.TryGetValue(typeof(T).Name, out var values) && values.TryGetValue(key, out var value))
            return value.ToObject<T>(serializer_);
        if (!silent)
        {
            Exc.Report(
                ExcMap.RUNTIME_WARNING,
                values is null ? "Could not find storage of type: " + typeof(T).FullName : "Could not find value with key: " + key);
        }

        return default;
    }

    public void SetValue<T>(string key, T value)
    {
        if (!data.TryGetValue(typeof(T).Name, out var values))
            data[typeof(T).Name] = values = [];
        values[key] = value is null ? JValue.CreateNull() : JToken.FromObject(value, serializer_);
    }
}
