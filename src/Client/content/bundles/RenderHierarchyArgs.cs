using ObrelEngine.Infrastructure.FileSystem;
using Zeltrove;

namespace ObrelBundles;

/// <summary>The arguments of one instantiation of a graphics bundle, and the results of its steps so far.</summary>
public sealed class RenderHierarchyArgs
{
    public AssetBundle? assetBundle;
    public Action<SceneObject?>? callback;
    public string? templatePath;

    /// <summary>The name of the hierarchy's text in the bundle; empty for <see cref="RenderHierarchy.AssetName"/>.</summary>
    public string? metaFilePath;
    public RenderHierarchy? renderHierarchy;
    public SceneObject? result;
    public TextAsset? textAsset;
    public float priority;

    /// <summary>The steps in their order. They are pooled with these arguments.</summary>
    public readonly InstantiateTask[] tasks;
    public ObjectPool<RenderHierarchyArgs>? pool;

    /// <summary>Makes queued steps load their assets synchronously.</summary>
    public bool synchronous;
    public IRenderHierarchyParser? customParser;
    public string? nameTag;

    private FileHolder? file_;
    private SceneObject? template_;

    public RenderHierarchyArgs() => tasks =
    [
        new InstantiateStep1GetMetaTask(this),
        new InstantiateStep2GetMetaTask(this),
        new InstantiateStep3FindTemplateTask(this),
        new InstantiateStep4LoadAssetTask(this),
        new InstantiateStep5ReadMetaTask(this),
        new InstantiateStep6InstantiateTask(this),
        new InstantiateStep7RestoreMaterialsTask(this),
        new InstantiateStep8ReleaseArgs(this),
    ];

    /// <summary>The bundle's file, which caches template and hierarchy from one instantiation to the next.</summary>
    public FileHolder? File
    {
        get => file_;
        set
        {
            if (file_ == value)
                return;
            file_ = value;
            if (value is not null && !template_.Exists())
                template_ = value.mainTemplate;
        }
    }

    public SceneObject? Template
    {
        get => template_;
        set
        {
            template_ = value;
            if (value.Exists() && file_ is not null)
                file_.mainTemplate = value;
        }
    }

    /// <summary>Clears everything that belongs to one bundle.</summary>
    public void Clear()
    {
        file_ = null;
        template_ = null;
        result = null;
        textAsset = null;
        assetBundle = null;
        renderHierarchy = null;
        templatePath = null;
        callback = null;
    }

    public override string ToString() => file_?.args.fileUrl ?? "";

    /// <summary>The bundle that was given, or else that of the file. Null once it is unloaded.</summary>
    internal AssetBundle? TakeBundle() => assetBundle = assetBundle.OrNone() ?? file_?.loadedAssetBundle.OrNone();
}
