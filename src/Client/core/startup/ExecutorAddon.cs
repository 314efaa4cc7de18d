using ObrelEngine.Utils;

/// <summary>
/// Lets a module join the start-up: each subclass is made once, and called while "Permanent" is built and again when
/// the player's state has loaded. Lower sort values come first.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public class ExecutorAddon
{
    private static List<ExecutorAddon> addons_ = [];

    protected virtual bool ExecuteInEditMode => true;

    public static void Awake(Context context)
    {
        context.assemblyScanner.TrySetEditorNextCall(CompileConstants.EDITOR);
        addons_ = AssemblyScannerUtils.CreateInstances<ExecutorAddon>(context.assemblyScanner);
        foreach (var addon in addons_)
            if (addon.ExecuteInEditMode || !context.editor)
                addon.Execute(context);
    }

    public static void DeployLoadedHandler(Context context)
    {
        foreach (var addon in addons_)
            addon.OnDeployLoaded(context);
    }

    public virtual void Execute(Context context)
    {
    }

    public virtual void OnDeployLoaded(Context context)
    {
    }

    [ResetsStatics]
    private static void ResetStatics() => addons_ = [];
}
