using ObrelEngine.Infrastructure.FileSystem;

namespace MobGraphics;

/// <summary>In the order in which a view takes them.</summary>
public enum MobAssetType
{
    Rig = 1,
    Animation = 2,
    Model = 3,
    Behaviour = 4,
}

/// <summary>One bundle of a mob's view, or another mob that it carries.</summary>
public sealed class MobAsset(string? url, MobAssetType type) : IComparable<MobAsset>, IDisposable
{
    public readonly MobAssetType type = type;
    public readonly string? url = url;

    /// <summary>From the request on; it may still be loading.</summary>
    public FileHolder? file;

    /// <summary>Of the item that brought it; 0 for none.</summary>
    public int slotId;

    /// <summary>The instance, once there is one.</summary>
    public CachedTransform? transform;

    /// <summary>The view's components have been offered it.</summary>
    public bool added;
    public MobViewController? child;
    public bool loaded;

    /// <summary>Its animations move the mob.</summary>
    public bool rootMotion;
    public bool disposed;

    private List<MobAsset>? linked_;

    public MobAsset(MobViewController child) : this(null, MobAssetType.Model) => this.child = child;

    /// <summary>The node of the rig on which it hangs, in lower case.</summary>
    public string? Anchor { get; set => field = value?.ToLowerInvariant(); }

    public bool rig => type == MobAssetType.Rig;

    public bool animation => type == MobAssetType.Animation;

    public bool model => type == MobAssetType.Model;

    public bool behavior => type == MobAssetType.Behaviour;

    public int CompareTo(MobAsset? other) => other is null ? 1 : ((int)type).CompareTo((int)other.type);

    public void SetInstance(SceneObject sceneObject)
    {
        transform = new CachedTransform(sceneObject, Anchor, resetRotation: true);
        loaded = true;
    }

    /// <summary>Takes anchor and rig of the carried mob, as far as it has them.</summary>
    public void GetChildInstance()
    {
        Anchor = child?.ModelId.Entry?.Anchor.Entry?.TechTitle;
        if (child?.SceneObject is { } instance)
            SetInstance(instance);
    }

    /// <summary>For another view: without file, instance and links.</summary>
    public MobAsset Clone() => new(url, type) { Anchor = Anchor, slotId = slotId, child = child, loaded = loaded };

    /// <summary>The other asset goes when this one does.</summary>
    public void AddLinked(MobAsset asset) => (linked_ ??= []).Add(asset);

    public void Dispose()
    {
        disposed = true;
        child?.Dispose();
        child = null;
        DestroyInstance();
        linked_?.ForEach(asset => asset.Dispose());
        linked_?.Clear();
    }

    /// <summary>The next combining makes it anew from its file.</summary>
    internal void DestroyInstance()
    {
        added = false;
        if (transform is null)
            return;
        child?.View?.Reload();
        transform.Destroy();
        transform = null;
    }
}
