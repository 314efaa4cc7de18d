using System.Globalization;
using Newtonsoft.Json;

/// <summary>
/// Keeps the values of developer tools in a file of their own, which is written with every change.
/// The file may be edited by hand: a value that cannot be read counts as missing.
/// </summary>
public sealed class JsonPrefs : IPrefs
{
    public bool autoSave = true;

    private static readonly JsonSerializerSettings format_ = new();

    private readonly OrderedDictionary<string, string> map_ = [];
    private string? path_;

    public static string GetFileName() => Application.ProductName + "debugPrefs.txt";

    /// <summary>Writes in place, as UTF-8, while others may read and write the file. Unlike <see cref="Save"/> it is not atomic.</summary>
    public static void WriteAllTextWithPermissions(string filePath, string fileContent)
    {
        using var writer = new StreamWriter(new FileStream(filePath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite));
        writer.Write(fileContent);
    }

    /// <summary>Reads the file of a folder. Without a folder, the one of an earlier call stays.</summary>
    public void Load(string? path)
    {
        if (string.IsNullOrEmpty(path))
        {
            if (path_ is not null)
                return;
            path = Application.PersistentDataPath;
        }

        path_ = Path.Combine(path, GetFileName());
        if (!File.Exists(path_))
            return;

        try
        {
            var stored = JsonConvert.DeserializeObject<JsonPrefsObject>(File.ReadAllText(path_), format_);
            map_.Clear();
            foreach (var (key, value) in (stored?.keys ?? []).Zip(stored?.values ?? []))
                if (key is not null && value is not null)
                    map_[key] = value;
        }
        catch (JsonException failure)
        {
            var aside = path_ + ".broken";
            Log.Warning("The developer preferences cannot be read and start anew; {0} keeps them. {1}", aside, failure.Message);
            File.Move(path_, aside, overwrite: true);
            map_.Clear();
        }
    }

    public void Save()
    {
        var path = path_ ?? throw new InvalidOperationException("Preferences need a folder before they are saved. Call Load first.");
        AtomicFile.WriteText(path, JsonConvert.SerializeObject(new JsonPrefsObject { keys = [.. map_.Keys], values = [.. map_.Values] }, format_));
    }

    public bool GetBool(string key) => bool.TryParse(GetString(key), out var value) && value;

    public float GetFloat(string key) => float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : 0;

    public int GetInt(string key) => int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : 0;

    public string? GetString(string key) => map_.GetValueOrDefault(key);

    public void SetBool(string key, bool value) => SetString(key, value ? bool.TrueString : bool.FalseString);

    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetString(string key, string? value)
    {
        if (value == GetString(key))
            return;
        if (value is null)
            map_.Remove(key);
        else
            map_[key] = value;
        SaveChange();
    }

    public bool HasKey(string key) => map_.ContainsKey(key);

    public void DeleteKey(string key) => SetString(key, null);

    private void SaveChange()
    {
        if (autoSave)
            Save();
    }

    private sealed class JsonPrefsObject
    {
        public string?[]? keys;
        public string?[]? values;
    }
}
