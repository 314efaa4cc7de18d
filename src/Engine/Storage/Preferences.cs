using System.Globalization;
using Newtonsoft.Json;

namespace Quarn.Engine;

/// <summary>A key-value store for the small settings of this device. Reading a value as another type returns the default.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";
    private const string AsideName = "preferences.broken.json";
    private const float SecondsBeforeSave = 1;

    private static readonly Lock Writing = new();
    private static readonly Lock Gate = new();
    private static Dictionary<string, object>? values;
    private static bool hasChanged;
    private static bool isSaveDue;
    private static float restedSeconds;

    public static int GetInt(string key, int missing = 0) => Find(key) is int value ? value : missing;

    public static float GetFloat(string key, float missing = 0) => Find(key) is float value ? value : missing;

    public static string GetString(string key, string missing = "") => Find(key) as string ?? missing;

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetString(string key, string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        Set(key, value);
    }

    public static bool HasKey(string key) => Find(key) != null;

    public static void DeleteKey(string key)
    {
        lock (Gate)
            if (Values().Remove(key))
                NoteChange();
    }

    /// <summary>Saves synchronously: the values are on disk when it returns. A failure is logged as an error.</summary>
    public static void Save()
    {
        // The text is made inside this lock, so that an older state never replaces a newer one.
        lock (Writing)
        {
            string text;
            lock (Gate)
            {
                if (!hasChanged)
                    return;
                hasChanged = false;
                text = ToJson(Values());
            }

            try
            {
                AtomicFile.WriteText(Path.Combine(DataFolder.Path, FileName), text);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                EngineConsole.Error($"The preferences are not on disk: {failure.Message}");
                lock (Gate)
                {
                    // The next change tries again, and so does the next call.
                    hasChanged = true;
                    restedSeconds = float.NegativeInfinity;
                }
            }
        }
    }

    /// <summary>The values are on disk when this frame ends, with one write however often it is called. Main thread only.</summary>
    public static void SaveAtEndOfFrame()
    {
        // A minimised game runs no whole frames.
        if (Application.IsMinimised)
            Save();
        else
            isSaveDue = true;
    }

    /// <summary>Does the save that <see cref="SaveAtEndOfFrame"/> asked for. The last step of a frame.</summary>
    internal static void SaveIfDue()
    {
        if (!isSaveDue)
            return;
        isSaveDue = false;
        Save();
    }

    /// <summary>Starts saving in the background at once, for values that must outlive a crash in this very frame.</summary>
    public static void StartSaving() => Background.Start(Save);

    /// <summary>Autosave, called once a frame: writes in the background, one second after the last change.</summary>
    internal static void SaveWhenRested(float seconds)
    {
        lock (Gate)
        {
            if (!hasChanged || (restedSeconds += seconds) < SecondsBeforeSave)
                return;
            restedSeconds = float.NegativeInfinity;
        }
        Background.Start(Save);
    }

    [ResetsStatics]
    internal static void ResetStatics()
    {
        lock (Gate)
        {
            values = null;
            hasChanged = isSaveDue = false;
            restedSeconds = 0;
        }
    }

    private static object? Find(string key)
    {
        lock (Gate)
            return Values().GetValueOrDefault(key);
    }

    private static void Set(string key, object value)
    {
        lock (Gate)
        {
            if (value.Equals(Values().GetValueOrDefault(key)))
                return;
            Values()[key] = value;
            NoteChange();
        }
    }

    private static void NoteChange()
    {
        hasChanged = true;
        restedSeconds = 0;
    }

    private static Dictionary<string, object> Values() => values ??= Load(DataFolder.Path);

    private static Dictionary<string, object> Load(string folder)
    {
        string path = Path.Combine(folder, FileName);
        if (!File.Exists(path))
            return [];

        try
        {
            return FromJson(DiskFile.ReadText(path));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
        {
            EngineConsole.Warn($"The preferences cannot be read and start anew; '{AsideName}' keeps the old file. {failure.Message}");
            TryMoveAside(path, Path.Combine(folder, AsideName));
            return [];
        }
    }

    private static void TryMoveAside(string path, string aside)
    {
        try
        {
            DiskFile.Move(path, aside);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warn($"'{path}' stays where it is: {failure.Message}");
        }
    }

    // The three types stay apart in the file: 1, 1.0 and "1".
    private static string ToJson(Dictionary<string, object> values)
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture);
        using var writer = new JsonTextWriter(text) { Formatting = Formatting.Indented, FloatFormatHandling = FloatFormatHandling.Symbol };
        writer.WriteStartObject();
        foreach (var (key, value) in values)
        {
            writer.WritePropertyName(key);
            writer.WriteValue(value);
        }
        writer.WriteEndObject();
        return text.ToString();
    }

    private static Dictionary<string, object> FromJson(string json)
    {
        // The reader would skip a lost disk sector like white space.
        if (json.Contains('\0'))
            throw new JsonReaderException("The file holds zero bytes.");
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        var values = new Dictionary<string, object>();
        if (!reader.Read() || reader.TokenType != JsonToken.StartObject)
            throw new JsonReaderException("The file holds no object.");

        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            string key = (string)reader.Value!;
            reader.Read();
            values[key] = reader.Value switch
            {
                long number when number == (int)number => (int)number,
                double number => (float)number,
                string text => text,
                _ => throw new JsonReaderException($"The value of '{key}' is neither number nor text."),
            };
        }
        return reader.TokenType == JsonToken.EndObject ? values : throw new JsonReaderException("The file has no end.");
    }
}
