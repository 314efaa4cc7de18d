using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace MobGraphics;

/// <summary>Caches an instance's original nodes, so that they can be found by name even after they were reparented.</summary>
public sealed class CachedTransform
{
    public readonly SceneObject Instance;

    private readonly string? anchor_;
    private readonly TransformData initialTransform_;
    private readonly bool resetRotation_;

    /// <summary>The nodes in depth-first order, beginning with the instance itself.</summary>
    private readonly TransformWithCachedName[] transformsCachedNames_;

    /// <param name="anchor">The name of the node to attach it to.</param>
    /// <param name="resetRotation">Resets its local rotation when it is attached.</param>
    public CachedTransform(SceneObject sceneObject, string? anchor, bool resetRotation)
    {
        Instance = sceneObject;
        anchor_ = anchor;
        resetRotation_ = resetRotation;
        initialTransform_ = TransformData.GetLocal(sceneObject.Transform);
        var nodes = new List<Transform>();
        sceneObject.GetComponentsInChildren(nodes, includeInactive: true);
        transformsCachedNames_ = [.. nodes.Select(node => new TransformWithCachedName(node))];
    }

    private IEnumerable<TransformWithCachedName> LivingNodes => transformsCachedNames_.Where(node => node.transform.Exists());

    /// <param name="anchorMode">One of <see cref="AnchorMode"/>.</param>
    public static void SetParent(CachedTransform? child, CachedTransform? parent, string? anchorMode)
    {
        if (child is null || parent is null || !child.Instance.Exists() || !parent.Instance.Exists())
            return;
        if (anchorMode is AnchorMode.ByAnchorName or AnchorMode.Mixed && TrySetByAnchorName(child, parent))
            return;
        if (anchorMode is AnchorMode.AllChildrenByName or AnchorMode.Mixed)
            SetParentByHierarchy(child, parent);
        else
            SetParent(child.Instance.Transform, parent.Instance.Transform, child.resetRotation_);
    }

    /// <summary>Parents each node to the parent's node of the same name, or else to the parent itself.</summary>
    public static void SetParentByHierarchy(CachedTransform child, CachedTransform parent)
    {
        foreach (var node in child.LivingNodes)
        {
            var above = TryFindAnchor(node.name, parent.transformsCachedNames_, out var namesake) ? namesake : parent.Instance.Transform;
            SetParent(node.transform, above, child.resetRotation_);
        }
    }

    public static bool TrySetByAnchorName(CachedTransform child, CachedTransform parent)
    {
        if (string.IsNullOrEmpty(child.anchor_) || parent.GetChild(child.anchor_) is not { } anchor)
            return false;
        SetParent(child.Instance.Transform, anchor, child.resetRotation_);
        return true;
    }

    /// <summary>Parents the node at local position zero, and moves it to the parent's layer.</summary>
    public static void SetParent(Transform child, Transform parent, bool resetRotation)
    {
        child.SetParent(parent, keepWorld: false);
        child.LocalPosition = Vector3.Zero;
        if (resetRotation)
            child.LocalRotation = Quaternion.Identity;
        SceneObjectUtils.SetLayerRecursive(child.SceneObject, parent.SceneObject.Layer);
    }

    public static bool TryFindAnchor(string name, TransformWithCachedName[] nodes, [NotNullWhen(true)] out Transform? anchor)
    {
        var found = Find(name, nodes);
        if (CompileConstants.EDITOR && found is not null && found.name != name)
            EngineConsole.Warn($"Anchor name is not precise! {name} != {found.name}");
        anchor = found?.transform;
        return anchor is not null;
    }

    /// <summary>Adds all nodes of this name to the list.</summary>
    public static bool TryFindAnchors(string name, TransformWithCachedName[] nodes, [NotNull] ref List<Transform>? anchors)
    {
        anchors ??= [];
        anchors.AddRange(nodes.Where(node => node.IsCalled(name)).Select(node => node.transform));
        return anchors.Count > 0;
    }

    /// <summary>Returns the first node of this name, ignoring case, or null.</summary>
    public Transform? GetChild(string name) => Find(name, transformsCachedNames_)?.transform;

    public void ResetPosition() => TransformData.SetLocal(Instance.Transform, initialTransform_);

    public void SetLayer(int layer)
    {
        foreach (var node in LivingNodes)
            SceneObjectUtils.SetLayerRecursive(node.transform.SceneObject, layer);
    }

    /// <summary>Destroys all of the instance's nodes, including those that were reparented.</summary>
    public void Destroy()
    {
        foreach (var node in LivingNodes)
            EngineObject.Destroy(node.transform.SceneObject);
    }

    private static TransformWithCachedName? Find(string name, TransformWithCachedName[] nodes)
    {
        foreach (var node in nodes)
        {
            if (node.IsCalled(name))
                return node;
        }

        return null;
    }
}

/// <summary>A node with its original name.</summary>
public sealed class TransformWithCachedName(Transform transform)
{
    public readonly string name = transform.Name;
    public readonly Transform transform = transform;

    /// <summary>Compares the name, ignoring case. Returns false for a destroyed node.</summary>
    public bool IsCalled(string wanted) => transform.Exists() && name.Equals(wanted, StringComparison.OrdinalIgnoreCase);

    public override string ToString() => "Transform: " + name;
}
