/// <summary>Reads the lists of enabled developer switches: names of fields, separated by ";".</summary>
public static class DeveloperSettingsUtils
{
    private const char Separator = ';';

    /// <summary>Reads the settings file on this device.</summary>
    public static string? GetPersistentSettings(string fileName)
    {
        if (CompileConstants.RELEASE)
            return null;
        var path = PathOf(fileName);
        var text = File.Exists(path) ? File.ReadAllText(path) : "";
        return text.Length == 0 ? null : text;
    }

    /// <summary>The names from the file of this device and from the text that is built in.</summary>
    public static string[]? GetLocalSettings(string fileName, string key)
    {
        var text = GetPersistentSettings(fileName);
        var builtIn = Resources.LoadText("DeveloperSettings/" + key);
        if (!string.IsNullOrEmpty(builtIn))
        {
            EngineConsole.Write($"{key}: {builtIn}");
            text = text is null ? builtIn : text + Separator + builtIn;
        }

        return text?.Split(Separator, StringSplitOptions.TrimEntries);
    }

    public static void SavePersistentSetting(string fileName, string settingName, bool value)
    {
        var names = (GetPersistentSettings(fileName) ?? "").Split(Separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).ToList();
        if (names.Contains(settingName) == value)
            return;
        if (value)
            names.Add(settingName);
        else
            names.RemoveAll(name => name == settingName);
        AtomicFile.WriteText(PathOf(fileName), string.Join(Separator, names));
    }

    private static string PathOf(string fileName) => Path.Combine(Application.PersistentDataPath, fileName);
}
