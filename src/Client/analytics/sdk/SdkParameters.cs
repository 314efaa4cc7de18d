using System.Globalization;

namespace Statistics;

/// <summary>Helpers with which the adapters convert an event's parameters for their SDKs.</summary>
internal static class SdkParameters
{
    /// <summary>The base parameters, then the event's own.</summary>
    public static IEnumerable<KeyValuePair<string, object?>> Join(Dictionary<string, object?>? baseParams, Dictionary<string, object?>? eventParams) =>
        (baseParams ?? []).Concat(eventParams ?? []);

    /// <summary>Formats a value with the invariant culture. An enum value gives its name, and null an empty string.</summary>
    public static string ToText(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
