/*
 * Splits the instantiation of a bundle into eight steps that share one RenderHierarchyArgs, where
 * each step finds the results of those before it. The first five obtain hierarchy and template,
 * from the file's cache or from the bundle; then the template is copied and the copy's materials
 * are restored. A synchronous caller runs TryRun on all but the last step and stops at the first
 * false. A queue gets all eight in order, and there step 7 calls back and step 8 gives the
 * arguments back to their pool.
 */
using ObrelEngine;

namespace ObrelBundles;

/// <summary>Takes the hierarchy that the file has cached, or else checks that there is a bundle to read it from.</summary>
public sealed class InstantiateStep1GetMetaTask(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun() => (args_.renderHierarchy ??= args_.File?.renderHierarchy) is not null || args_.TakeBundle().Exists();
}

/// <summary>Loads the text of the hierarchy.</summary>
public sealed class InstantiateStep2GetMetaTask(RenderHierarchyArgs args) : InstantiateLoadTask<TextAsset>(args)
{
    protected override string AssetName => string.IsNullOrEmpty(args_.metaFilePath) ? RenderHierarchy.AssetName : args_.metaFilePath;

    public override bool TryRun()
    {
        Take(args_.TakeBundle()?.Load<TextAsset>(AssetName));
        return args_.textAsset.Exists();
    }

    protected override void Take(TextAsset? asset) => args_.textAsset = asset;
}

/// <summary>Takes the template that the file has cached, or else finds its name in the bundle.</summary>
public sealed class InstantiateStep3FindTemplateTask(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun()
    {
        // The setter also stores an existing template in the file, so the next instantiation finds
        // it at once. A main asset that is no scene object gives null here.
        args_.Template = args_.Template.OrNone() ?? args_.File?.bundle as SceneObject;
        if (args_.Template.Exists())
            return true;
        if (args_.TakeBundle() is not { } bundle)
            return false;
        // A path from the caller is kept. Otherwise folder and extension are cut off, so
        // "things/chair.ext" would give "chair"; if no name matches, null passes through and the
        // step fails.
        if (string.IsNullOrEmpty(args_.templatePath))
            args_.templatePath = Path.GetFileNameWithoutExtension(bundle.AssetNames.FirstOrDefault(IsTemplate));
        return !string.IsNullOrEmpty(args_.templatePath);
    }

    private static bool IsTemplate(string name) => name.Contains(AssetBundle.TemplateExtension, StringComparison.Ordinal);
}

/// <summary>Loads the template.</summary>
public sealed class InstantiateStep4LoadAssetTask(RenderHierarchyArgs args) : InstantiateLoadTask<SceneObject>(args)
{
    protected override string? AssetName => args_.templatePath;

    public override bool TryRun()
    {
        if (args_.Template.Exists())
            return true;
        // Relies on the step before, whose call of TakeBundle has stored the bundle in the
        // arguments.
        if (!args_.assetBundle.Exists() || string.IsNullOrEmpty(AssetName))
            return false;
        Take(args_.assetBundle.Load<SceneObject>(AssetName));
        // True even if nothing was loaded; the copying step then finds no template and fails.
        return true;
    }

    protected override void Take(SceneObject? asset) => args_.Template = asset;
}

/// <summary>Reads the hierarchy from its text, once for each file.</summary>
public sealed class InstantiateStep5ReadMetaTask(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun()
    {
        args_.renderHierarchy ??= args_.File?.renderHierarchy ?? Parse();
        // Fills only an empty cache, so later instantiations of this file share the same hierarchy
        // object.
        if (args_.File is { } file)
            file.renderHierarchy ??= args_.renderHierarchy;
        return args_.renderHierarchy is not null;
    }

    private RenderHierarchy? Parse()
    {
        // Text kept by the file comes before the loaded asset; with neither, there is no hierarchy
        // and the step fails.
        if ((args_.File?.hierarchyMeta ?? args_.textAsset.OrNone()?.Text) is not { } text)
            return null;
        if (BundlesDeveloperSettings.cacheHierarchy && args_.File is { } file)
            file.hierarchyMeta = text;
        return RenderHierarchy.Parse(text);
    }
}

/// <summary>Copies the template.</summary>
public sealed class InstantiateStep6InstantiateTask(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun()
    {
        if (!args_.Template.Exists())
            return false;
        var instance = args_.result = EngineObject.Instantiate(args_.Template);
        // The check avoids a second logger when the template already carries one.
        if (BundlesDeveloperSettings.logInstanceDisable && instance.GetComponent<GraphicsBundleInstanceLogger>() is null)
            instance.AddComponent<GraphicsBundleInstanceLogger>();
        return true;
    }
}

/// <summary>Gives the copy's materials their shaders and values. A copy that does not fit its hierarchy is handed out as it is.</summary>
public sealed class InstantiateStep7RestoreMaterialsTask(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun()
    {
        if (!args_.result.Exists() || args_.renderHierarchy is null)
            return false;
        var restored = RenderHierarchyUtils.RestoreMaterials(args_.renderHierarchy, args_.result.Transform, args_.nameTag, args_.customParser);
        if (!restored && args_.File is { } file)
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, "Unable to restore hierarchy for ", file.args.fileUrl);
        return true;
    }

    public override void Start()
    {
        // Taken out of the arguments first, so that it cannot be called from them again.
        var callback = args_.callback;
        args_.callback = null;
        try
        {
            TryRun();
        }
        finally
        {
            // Runs even if restoring throws, and passes null when the earlier steps have made no
            // instance.
            callback.SafeInvoke(args_.result.OrNone());
        }

        Complete();
    }
}

/// <summary>Ends an instantiation in a queue.</summary>
public sealed class InstantiateStep8ReleaseArgs(RenderHierarchyArgs args) : InstantiateTask(args)
{
    public override bool TryRun()
    {
        // Clearing comes before the release, because the pool may hand these arguments to another
        // caller afterwards. Synchronous callers skip this step, since they still read the results
        // from the arguments.
        args_.Clear();
        args_.pool?.Release(args_);
        return true;
    }
}
