using System.Numerics;

namespace ObrelBundles;

// Data that the templates of bundles may carry. Without these classes such a template could not be read.

/// <summary>A list of assets on a bundle's template.</summary>
public sealed class BundlesPack : Component
{
    [Stored] public List<EngineObject?> bundles = [];
}

public enum ColliderType
{
    Body = 0,
    Head = 1,
    Hologram = 2,
    MyPlayer = 3,
}

/// <summary>Marks a collider with its <see cref="ColliderType"/>.</summary>
public sealed class ColliderIdentifier : Component
{
    [Stored] public ColliderType colliderType = ColliderType.Body;
}

public sealed class AimConstraintSettings : Component
{
    [Stored] public Vector3 rotationAtRest = default;
    [Stored] public Vector3 rotationOffset = default;
}
