using System.Diagnostics.CodeAnalysis;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using Zeltrove;

namespace ObrelBundles;

/// <summary>Makes instances of graphics bundles: things, figures and effects. They live as long as their bundle is loaded.</summary>
public static partial class RenderHierarchyUtils
{
    private static ObjectPool<RenderHierarchyArgs>? argsPool_;

    /// <summary>Instantiates a bundle, parsing its hierarchy anew at each call.</summary>
    public static bool TryInstantiate(AssetBundle? assetBundle, [NotNullWhen(true)] out SceneObject? result, string? nameTag = null) =>
        TryInstantiate(assetBundle, out result, out _, nameTag);

    /// <inheritdoc cref="TryInstantiate(AssetBundle?, out SceneObject?, string?)"/>
    public static bool TryInstantiate(
        AssetBundle? assetBundle, [NotNullWhen(true)] out SceneObject? result, out RenderHierarchy? renderHierarchy, string? nameTag = null)
    {
        var args = new RenderHierarchyArgs { synchronous = FilesLoadingSettings.SyncLoading, assetBundle = assetBundle, nameTag = nameTag };
        var succeeded = TryInstantiate(args);
        (result, renderHierarchy) = (args.result, args.renderHierarchy);
        return succeeded;
    }

    /// <summary>Instantiates a file's bundle. One without a readable hierarchy gives a plain copy of its template.</summary>
    public static bool TryInstantiate(FileHolder file, [NotNullWhen(true)] out SceneObject? instance)
    {
        if (TryInstantiate(file.loadedAssetBundle, out instance, ""))
            return true;
        instance = file.GetBundle().OrNone() is SceneObject template ? EngineObject.Instantiate(template) : null;
        return instance.Exists();
    }

    /// <summary>Instantiates a file's bundle. The file caches template and hierarchy for the next call.</summary>
    public static bool TryInstantiate(FileHolder file, [NotNullWhen(true)] out SceneObject? instance, string? nameTag) =>
        TryInstantiate(file, out instance, out _, nameTag);

    /// <inheritdoc cref="TryInstantiate(FileHolder, out SceneObject?, string?)"/>
    public static bool TryInstantiate(
        FileHolder file, [NotNullWhen(true)] out SceneObject? instance, out RenderHierarchy? renderHierarchy, string? nameTag)
    {
        (instance, renderHierarchy) = (null, null);
        if (!HasGraphics(file))
            return false;

        var args = new RenderHierarchyArgs { File = file, nameTag = nameTag };
        if (TryInstantiate(args))
            (instance, renderHierarchy) = (args.result, args.renderHierarchy);
        else if (file.GetBundle().OrNone() is null or SceneObject) // not every other asset can be copied
            instance = Instantiate(file) as SceneObject;
        return instance.Exists();
    }

    /// <summary>Runs the steps synchronously, up to the first that fails. The results are left in the arguments.</summary>
    public static bool TryInstantiate(RenderHierarchyArgs args)
    {
        foreach (var step in args.tasks)
            if (step is not InstantiateStep8ReleaseArgs && !step.TryRun())
                return false;
        return true;
    }

    /// <param name="queue">Has to run its tasks one after another.</param>
    /// <param name="callback">Gets the instance, or null. It may run before this returns.</param>
    public static void TryInstantiateInQueue(
        ITaskQueue queue, FileHolder? file, Action<SceneObject?> callback, float priority = 0, string? nameTag = null,
        IRenderHierarchyParser? parser = null)
    {
        if (file is null || !HasGraphics(file))
        {
            callback.SafeInvoke(null);
            return;
        }

        var args = GetArgs();
        args.priority = priority;
        args.synchronous = FilesLoadingSettings.SyncAssetLoading;
        args.File = file;
        args.callback = callback;
        args.pool = argsPool_;
        args.customParser = parser;
        args.nameTag = nameTag;
        foreach (var step in args.tasks)
            queue.Add(step);
    }

    /// <summary>A plain copy of the bundle's main asset, with the shaders of the running build.</summary>
    public static EngineObject? Instantiate(FileHolder file)
    {
        if (file.GetBundle().OrNone() is not { } asset)
        {
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, $"Asset bundle {file.args.fileUrl} is corrupted ot missing");
            return null;
        }

        var copy = EngineObject.Instantiate(asset);
        if (copy is SceneObject sceneObject)
            SceneObjectUtils.ReassignShaders(sceneObject);
        else
            Log.Info("The main asset of {0} is no scene object", file.args.fileUrl);
        return copy;
    }

    public static RenderHierarchyArgs GetArgs() => (argsPool_ ??= new AutoObjectPool<RenderHierarchyArgs>()).Get();

    private static bool HasGraphics(FileHolder file) => file.loadedAssetBundle.Exists() || file.bundle.Exists();

    [ResetsStatics]
    private static void ResetStatics() => (argsPool_, externalTextures) = (null, null);
}
