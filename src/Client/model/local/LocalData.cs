using BramselCommon;
using Newtonsoft.Json;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

/// <summary>
/// A key-value store for small per-device values that are not part of the player's state: consent, options, identifiers. A key holds one value
/// of each type. Every write saves the whole store. Main thread only.
/// </summary>
public static class LocalData
{
    public const string KEY_VALUE_DATA_KEY = "KeyValues";

    private static KeyValueDataHolder? keyValues_;
    private static Task? loading_;

    /// <summary>The root context whose events trigger a save. Restarting the game creates a new one.</summary>
    private static Context? subscribed_;

    /// <summary>Loads the store. The task completes when the values can be read, and never fails: a lost store starts empty.</summary>
    public static Task Initialize()
    {
        Subscibe();
        return loading_ ??= Load();
    }

    public static bool CheckInitialization(bool silent = false)
    {
        if (keyValues_ is null && !silent)
            Exc.Report(ExcMap.RUNTIME_WARNING, "LocalData has not been initialized");
        return keyValues_ is not null;
    }

    public static bool HasValue<T>(string key) => CheckInitialization() && keyValues_!.HasValue<T>(key);

    /// <summary>Returns the value, or the default if it is missing or unreadable. An unreadable value is reported.</summary>
    public static T GetValueSafe<T>(string key, T defaultValue, bool silent = false)
    {
        if (!HasValue<T>(key))
            return defaultValue;
        try
        {
            return keyValues_!.GetValue<T>(key, silent)!;
        }
        catch (Exception failure) when (failure is JsonException or FormatException or InvalidCastException or OverflowException or ArgumentException)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "Could not read value with key: " + key, exc: failure);
            return defaultValue;
        }
    }

    public static void SetValue<T>(string key, T value)
    {
        if (!CheckInitialization())
            return;
        keyValues_!.SetValue(key, value);
        Save();
    }

    /// <summary>Saves the store. Returns at once; the file is written in the background.</summary>
    public static void Save()
    {
        if (CheckInitialization())
            SaveStorage.Save(KEY_VALUE_DATA_KEY, keyValues_!.ToJson());
    }

    [DebugMethod]
    public static void ClearLocalDataDebug() => keyValues_?.data.Clear();

    /// <summary>Subscribes to the events after which the process might end, and saves on each.</summary>
    public static void Subscibe()
    {
        if (Context.root is not { } root || ReferenceEquals(subscribed_, root))
            return;
        subscribed_ = root;
        root.events.Subscribe<HasFocusChanged>(SaveIfLoaded);
        root.events.Subscribe<ApplicationQuit>(SaveIfLoaded);
        root.events.Subscribe<IsPlayingChanged>(SaveIfLoaded);
    }

    private static void SaveIfLoaded()
    {
        if (CheckInitialization(silent: true))
            Save();
    }

    private static async Task Load()
    {
        KeyValueDataHolder? loaded = null;
        try
        {
            loaded = await ReadNewestIntactCopy();
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.IO_DETAILED_EXCEPTION, $"Unable to load {KEY_VALUE_DATA_KEY}", exc: failure);
        }

        keyValues_ = loaded ?? new KeyValueDataHolder();
    }

    private static async Task<KeyValueDataHolder?> ReadNewestIntactCopy()
    {
        // Asked for together, so that the start waits for the disk only once.
        var reading = ReadCopy(SaveStorage.LoadCurrent(KEY_VALUE_DATA_KEY));
        var previous = await ReadCopy(SaveStorage.LoadPrevious(KEY_VALUE_DATA_KEY));
        var current = await reading;
        if (current.Values is null && current.Exists)
            await SetDamagedFileAside(current.Failure);
        return current.Values ?? previous.Values;
    }

    private static async Task<(bool Exists, KeyValueDataHolder? Values, IOException? Failure)> ReadCopy(Task<string?> loading)
    {
        try
        {
            return await loading is { } text ? (true, KeyValueDataHolder.TryParse(text), null) : default;
        }
        catch (IOException failure)
        {
            return (true, null, failure);
        }
    }

    private static async Task SetDamagedFileAside(IOException? readFailure)
    {
        Exc.Report(ExcMap.RUNTIME_WARNING, $"The file of {KEY_VALUE_DATA_KEY} is damaged and is set aside", exc: readFailure);
        try
        {
            await SaveStorage.SetAside(KEY_VALUE_DATA_KEY);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Exc.Report(ExcMap.IO_DETAILED_EXCEPTION, $"Unable to set {KEY_VALUE_DATA_KEY} aside", exc: failure);
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => (keyValues_, loading_, subscribed_) = (null, null, null);
}
