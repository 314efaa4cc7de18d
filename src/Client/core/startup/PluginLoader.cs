using ObrelEngine.Utils;

/// <summary>
/// Lets a plug-in join the start-up: made once, called with "Eternal" at the end of the first stage and with
/// "Permanent" when the player's state has loaded.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public interface IPluginLoader
{
    void Execute(Context context);

    void OnDeployLoaded(Context context);
}

/// <summary>Makes and calls the plug-in loaders, lower sort values first.</summary>
public static class PluginLoader
{
    private static List<IPluginLoader> plugins_ = [];

    public static void Load(Context context)
    {
        context.assemblyScanner.TrySetEditorNextCall(CompileConstants.EDITOR);
        plugins_ = AssemblyScannerUtils.CreateInstances<IPluginLoader>(context.assemblyScanner);
        foreach (var plugin in plugins_)
            plugin.Execute(context);
    }

    public static void OnDeployLoaded(Context context)
    {
        foreach (var plugin in plugins_)
            plugin.OnDeployLoaded(context);
    }

    [ResetsStatics]
    private static void ResetStatics() => plugins_ = [];
}
