using System.Globalization;
using ObrelEngine.Utils;

namespace ContentSettingsModule;

/// <summary>
/// Base of a module's settings: public fields with their defaults, which <see cref="Deserialize"/> fills from the table
/// "settings" by name. The one instance of each class is found with <see cref="Content.TryGetSettings{T}"/>.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class SettingsItem
{
    /// <summary>The rows by their name. Release builds drop it after the settings are read.</summary>
    public static Dictionary<string, SettingsEntry>? keysMap;

    public virtual void Deserialize()
    {
    }

    protected static int TryGetInt(string key, int? defaultValue = null) =>
        int.TryParse(Find(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : defaultValue ?? 0;

    /// <summary>Reads a float setting. A comma is a thousands separator: "1,5" is 15.</summary>
    protected static float TryGetFloat(string key, float? defaultValue = null) =>
        float.TryParse(Find(key), NumberStyles.Any, CultureInfo.InvariantCulture, out float value) ? value : defaultValue ?? 0;

    /// <summary>Reads a string setting. An empty one counts as a value, too.</summary>
    protected static string? TryGetString(string key, string? defaultValue = null) =>
        keysMap?.ContainsKey(key) == true ? Find(key) : defaultValue;

    private static string? Find(string key) => keysMap?.GetValueOrDefault(key)?.Value;

    [ResetsStatics]
    private static void ResetStatics() => keysMap = null;
}
