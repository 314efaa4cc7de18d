using System.Reflection;

/// <summary>Loads and saves the settings objects of developer tools: one per class, in a file named after the class. Call <see cref="Init"/> first.</summary>
public static class PersistenceManager
{
    public const string GAME_STATE_TYPE_KEY = "EditorSelectedGameStateType";
    public const string LOCALHOST_MODE_KEY = "EditorLocalhostMode";
    public const string INTERNAL_LUA_URL_KEY = "InternalLuaUrl";
    public const string INTERNAL_LUA_ADDRESS = "";
    public const string ROOT = "/root";

    private const string Ending = ".cfg";

    /// <summary>The folder of the settings files.</summary>
    public static string directory = "";

    /// <summary>The folder for the tools' other files.</summary>
    public static string filesDirectory = "";

    private static Dictionary<Type, object>? allSettings_;
    private static IReadOnlyDictionary<string, string>? args_;

    public static bool Loaded => allSettings_ is not null;

    private static Dictionary<Type, object> AllSettings =>
        allSettings_ ?? throw new InvalidOperationException("Settings have no folder yet. Call RuntimePersistenceManager.Init first.");

    public static void Init()
    {
        Log.Info("PersistanceManager: {0}", directory);
        allSettings_ = [];
        Directory.CreateDirectory(directory);
        Directory.CreateDirectory(filesDirectory);
    }

    /// <summary>Returns the text of a settings file, or null if it does not exist.</summary>
    public static string? Get(string typeName)
    {
        var path = PathOf(typeName);
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    /// <summary>Returns the cached settings or loads them. Returns a new object if the file is missing or corrupt.</summary>
    /// <param name="pluralObjects">Reads the file even when an object of this class is known.</param>
    public static T Get<T>(string? typeName = null, bool pluralObjects = false) where T : class, new()
    {
        if (AllSettings.TryGetValue(typeof(T), out var known) && !pluralObjects)
            return (T)known;
        var settings = Parse<T>(Get(typeName ?? typeof(T).Name)) ?? new T();
        AllSettings[typeof(T)] = settings;
        return settings;
    }

    public static void Get<T>(out T settings) where T : class, new() => settings = Get<T>();

    public static void Get<T>(string typeName, out T settings) where T : class, new() => settings = Get<T>(typeName);

    public static bool Exists<T>(string? typeName = null) => File.Exists(PathOf(typeName ?? typeof(T).Name));

    public static void Save(object settings) => Save(settings, settings.GetType().Name);

    public static void Save(object settings, string typeName)
    {
        AllSettings[settings.GetType()] = settings;
        Save(typeName, JsonRecords.Write(settings));
    }

    public static void Save(string typeName, string json) => IOUtils.TrySaveText(PathOf(typeName), json);

    public static void Save<T>() where T : class, new() => Save(Get<T>());

    public static void SaveAll()
    {
        foreach (var settings in AllSettings.Values.ToArray())
            Save(settings);
    }

    public static void Clear(string name, bool removeFromMemory)
    {
        var path = PathOf(name);
        if (File.Exists(path))
        {
            Log.Info("PersistanceManager deleting file <{0}> ", path);
            IOUtils.DeleteFile(path);
        }

        if (removeFromMemory && AllSettings.Keys.FirstOrDefault(type => type.Name == name) is { } known)
            AllSettings.Remove(known);
    }

    public static void Clear<T>()
    {
        AllSettings.Remove(typeof(T));
        Clear(typeof(T).Name, false);
    }

    /// <param name="exclude">A pattern of the files that stay.</param>
    public static void ClearAll(string? exclude = null)
    {
        Log.Info("PersistanceManager ClearAll in {0}", directory);
        foreach (var path in IOUtils.GetAllFiles(directory, exclude))
        {
            Log.Info("PersistanceManager Deleting file:{0}", path);
            IOUtils.DeleteFile(path);
        }

        Init();
    }

    /// <param name="action">Takes the object, the field, and the field's name among the preferences.</param>
    public static void ForeachField(object source, Action<object, FieldInfo, string> action)
    {
        foreach (var field in source.GetType().GetFields())
            action(source, field, $"Persistance.{source.GetType().Name}.{field.Name}");
    }

    public static void ParseArg(object source, FieldInfo field, string prefsName)
    {
        if (args_?.GetValueOrDefault(field.Name) is { } text)
            field.SetValue(source, text);
    }

    /// <summary>Sets each string field of the settings from the argument of the same name.</summary>
    public static void ParseArgs<T>(IReadOnlyDictionary<string, string> argsDictionary) where T : class, new()
    {
        args_ = argsDictionary;
        ForeachField(Get<T>(), ParseArg);
    }

    private static string PathOf(string typeName) => typeName.AsSpan().ContainsAny('/', '\\', ':')
        ? throw new ArgumentException($"'{typeName}' cannot name settings. Use a plain file name.", nameof(typeName))
        : IOUtils.Combine(directory, typeName + Ending);

    private static T? Parse<T>(string? json) where T : class, new()
    {
        if (string.IsNullOrEmpty(json))
            return null;
        try
        {
            return JsonRecords.Read<T>(json);
        }
        catch (Exception exception)
        {
            if (Application.IsPlaying)
            {
                Exc.Report(ExcMap.RUNTIME_ERROR, "Unable to read json", data: "Unable to read json " + json, exc: exception);
            }
            else
            {
                Log.Warning("Unable to read json {0}", json);
                Log.Exception(exception);
            }

            return null;
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        directory = filesDirectory = "";
        allSettings_ = null;
        args_ = null;
    }
}
