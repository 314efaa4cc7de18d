using System.Numerics;

namespace Quarn.Engine;

/// <summary>Base of everything the engine owns: scene objects, components and assets.</summary>
public abstract class EngineObject
{
    /// <summary>Stays readable after destruction, as <see cref="InstanceId"/> does.</summary>
    public string Name { get; set; } = "";

    public int InstanceId => throw new NotImplementedException();

    /// <summary>An estimate of the bytes that the object holds.</summary>
    public virtual long MemorySize => 0;

    /// <summary>Destroys the target at the end of the frame, or after a delay of scaled time.</summary>
    public static void Destroy(EngineObject? target, float delaySeconds = 0) => throw new NotImplementedException();

    public static void DestroyNow(EngineObject? target) => throw new NotImplementedException();

    /// <summary>Copies an object or asset; a copied scene object keeps its local placement.</summary>
    public static T Instantiate<T>(T source, Transform? parent = null) where T : EngineObject => throw new NotImplementedException();

    public static T Instantiate<T>(T source, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject => throw new NotImplementedException();
}
