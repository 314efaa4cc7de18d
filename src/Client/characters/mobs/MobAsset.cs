using ObrelEngine.Infrastructure.FileSystem;

namespace MobGraphics;

/// <summary>The kinds of a mob's assets, in the order in which a view combines them.</summary>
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

    /// <summary>The bundle's file. Set when it is requested, so it may still be loading.</summary>
    public FileHolder? file;

    /// <summary>The slot of the item that brought this asset; 0 for none.</summary>
    public int slotId;

    /// <summary>The instance, once there is one.</summary>
    public CachedTransform? transform;

    /// <summary>True once each component of the view has had its chance to take the asset.</summary>
    public bool added;
    public MobViewController? child;
    public bool loaded;

    /// <summary>True when its animations move the mob by root motion.</summary>
    public bool rootMotion;
    public bool disposed;

    private List<MobAsset>? linked_;

    public MobAsset(MobViewController child) : this(null, MobAssetType.Model) => this.child = child;

    /// <summary>The name of the rig's node that it is attached to, in lower case.</summary>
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

    /// <summary>Copies the anchor and the rig instance from the carried mob, as far as it has them.</summary>
    public void GetChildInstance()
    {
        Anchor = child?.ModelId.Entry?.Anchor.Entry?.TechTitle;
        if (child?.SceneObject is { } instance)
            SetInstance(instance);
    }

    /// <summary>Returns a copy for another view, without file, instance and linked assets.</summary>
    public MobAsset Clone() => new(url, type) { Anchor = Anchor, slotId = slotId, child = child, loaded = loaded };

    /// <summary>Links another asset, which is then disposed together with this one.</summary>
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

    /// <summary>Destroys the instance. The next combine recreates it from its file.</summary>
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
