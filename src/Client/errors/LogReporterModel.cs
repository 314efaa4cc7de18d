using ObrelEngine;

/// <summary>What every report and upload says about this run: versions, language, scene. Written on the main thread.</summary>
public static class LogReporterModel
{
    private static readonly OrderedDictionary<string, string> info_ = [];

    public static event Action? Modified;

    public static void Set(string key, string value)
    {
        info_[key] = value;
        Modified.SafeInvoke();
    }

    public static bool TryGet(string key, out string? value) => info_.TryGetValue(key, out value);

    /// <summary>The values, in the order in which their keys were first set.</summary>
    public static IReadOnlyDictionary<string, string> GetValues() => info_;

    [ResetsStatics]
    private static void ResetStatics()
    {
        Modified = null;
        info_.Clear();
    }
}
