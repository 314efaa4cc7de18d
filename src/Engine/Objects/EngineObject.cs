using System.Numerics;

namespace Quarn.Engine;

/// <summary>Base of everything the engine owns: scene objects, components and assets.</summary>
public abstract class EngineObject
{
    // Never goes back: some assets outlive a host.
    private static int lastInstanceId;

    private string name = "";

    /// <summary>Stays readable after destruction, as <see cref="InstanceId"/> does. A component has the name of its object.</summary>
    public string Name
    {
        get => NameHolder.name;
        set => NameHolder.name = value ?? "";
    }

    /// <summary>A unique id. It rises with each creation, so it also gives the order of age.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref lastInstanceId);

    /// <summary>An estimate of the bytes that the object holds.</summary>
    public virtual long MemorySize => 0;

    internal static int LastInstanceId => Volatile.Read(ref lastInstanceId);

    internal bool IsDestroyed { get; private set; }

    /// <summary>Its destruction has begun.</summary>
    internal bool IsEnding { get; private protected set; }

    /// <summary>True once the object is scheduled for destruction at the end of this frame.</summary>
    internal bool IsDoomed { get; set; }

    /// <summary>How files refer to the asset: the name it was loaded or packed under, else its own.</summary>
    internal string FileName
    {
        get => field ?? Name;
        set;
    }

    /// <summary>The <see cref="FileName"/>. Throws for an object to which no file can refer.</summary>
    internal string NameInFiles => FileName.Length > 0 && FileName[0] != '#'
        ? FileName
        : throw new InvalidOperationException($"{Description} is referred to by a file, but has no name to find it by.");

    /// <summary>How log lines name the object; works after its destruction, too.</summary>
    internal virtual string Description => $"{GetType().Name} \"{Name}\"";

    private protected virtual EngineObject NameHolder => this;

    /// <summary>Destroys the target at the end of the frame, or after a delay of scaled time.</summary>
    public static void Destroy(EngineObject? target, float delaySeconds = 0)
    {
        if (target.Exists())
            Destruction.Schedule(target, delaySeconds);
    }

    public static void DestroyNow(EngineObject? target)
    {
        if (target.Exists())
            target.DestroySelf();
    }

    /// <summary>Copies an object or asset; a copied scene object keeps its local placement.</summary>
    public static T Instantiate<T>(T source, Transform? parent = null) where T : EngineObject => ObjectCopier.Copy(source, parent, null);

    public static T Instantiate<T>(T source, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject =>
        ObjectCopier.Copy(source, parent, (position, rotation));

    /// <summary>Frees what the object holds. Called once, while it still exists.</summary>
    internal virtual void DestroySelf() => MarkDestroyed();

    /// <summary>Makes the copy that <see cref="Instantiate{T}(T, Transform?)"/> hands out for an asset.</summary>
    internal virtual EngineObject CopyAsset() =>
        throw new NotSupportedException($"{Description} cannot be copied.");

    private protected void MarkDestroyed() => IsDestroyed = true;

    private protected void ThrowIfDestroyed()
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{Description} is destroyed. Ask Exists() before using it.");
    }
}
