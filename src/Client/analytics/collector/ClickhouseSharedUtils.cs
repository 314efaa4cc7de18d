using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Statistics;
using UniversalStatistics;
using Facade = UniversalStatistics.UniversalStatistics;

namespace Clickhouse;

/// <summary>Writes and reads the JSON text of a message.</summary>
public static class ClickhouseSharedUtils
{
    private static readonly JsonSerializerSettings settings_ = new() { DateParseHandling = DateParseHandling.None };

    /// <summary>Adds the parameters to the message. Throws for a key that it already has.</summary>
    public static void AddParameters(Dictionary<string, object?> message, Dictionary<string, object?> parameters)
    {
        foreach (var (key, value) in parameters)
            message.Add(key, value);
    }

    internal static string ToText(object message) => Escape(JsonConvert.SerializeObject(message, settings_));

    internal static JObject Parse(string text) => JsonConvert.DeserializeObject<JObject>(text, settings_)!;

    /// <summary>
    /// Returns equivalent JSON with four characters escaped: ';' separates stored messages, and '&amp;', '+' and '%' have a meaning in a form.
    /// The server takes the body without URL encoding, so it must read the same with and without decoding.
    /// </summary>
    internal static string Escape(string json)
    {
        if (!json.AsSpan().ContainsAny(";&+%"))
            return json;
        var escaped = new StringBuilder();
        var (inString, afterBackslash) = (false, false);
        foreach (var character in json)
        {
            // Outside strings only the '+' of an exponent can occur, which JSON lets us leave out.
            if (character is not (';' or '&' or '+' or '%'))
                escaped.Append(character);
            else if (inString)
                escaped.Append(CultureInfo.InvariantCulture, $"\\u{(int)character:x4}");
            inString ^= character == '"' && !afterBackslash;
            afterBackslash = character == '\\' && !afterBackslash;
        }

        return escaped.ToString();
    }

    /// <summary>Returns the message for logging, with the store's purchase token masked.</summary>
    internal static string MaskSecrets(string text, StatisticsData events)
    {
        // Told by its name, since that is all that a message of an earlier run has kept.
        var message = Parse(text);
        var name = message[ClickhouseMessageConstants.EventName]?.ToString();
        var isPurchase = name == IapStatisticsArgs.Name || (events.TryGetSetting(Facade.IAP, out var row) && name == row.Name);
        if (!isPurchase || !message.ContainsKey(IapStatisticsArgs.ValidationTokenCode))
            return text;
        message[IapStatisticsArgs.ValidationTokenCode] = LogSecrets.Mask;
        return ToText(message);
    }
}
