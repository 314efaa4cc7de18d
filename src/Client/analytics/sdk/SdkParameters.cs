using System.Globalization;

namespace Statistics;

/// <summary>How the adapters hand an event's parameters to their SDKs.</summary>
internal static class SdkParameters
{
    /// <summary>The base parameters, then the event's own.</summary>
    public static IEnumerable<KeyValuePair<string, object?>> Join(Dictionary<string, object?>? baseParams, Dictionary<string, object?>? eventParams) =>
        (baseParams ?? []).Concat(eventParams ?? []);

    /// <summary>The same in every culture. An enumeration value gives its name, and null the empty text.</summary>
    public static string ToText(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
