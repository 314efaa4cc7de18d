/// <summary>Finds the configuration assets by their class.</summary>
public static class ProjectConfigs
{
    private static Dictionary<Type, ProjectConfig>? configs;

    /// <summary>A hook that changes the loaded assets, for tests.</summary>
    internal static Action? Loaded { get; set; }

    /// <summary>Loads all configuration assets in the order of their names. Of two with the same class the last wins.</summary>
    public static void Load()
    {
        configs = [];
        foreach (var config in Resources.LoadAll<ProjectConfig>())
            configs[config.GetType()] = config;
        Loaded?.Invoke();
    }

    /// <summary>Returns null when the build has no such asset.</summary>
    public static T? Get<T>() where T : ProjectConfig
    {
        if (configs == null || (CompileConstants.EDITOR && !configs.ContainsKey(typeof(T))))
            Load();

        return (T?)configs!.GetValueOrDefault(typeof(T));
    }

    [ResetsStatics]
    private static void ResetStatics() => configs = null;
}
