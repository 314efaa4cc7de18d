using System.Globalization;

/// <summary>Searches, bounds, layers and copies of scene objects.</summary>
public static class SceneObjectUtils
{
    private static readonly List<Transform> cachedTransforms_ = [];
    private static readonly List<Renderer> cachedRenderers_ = [];
    private static readonly List<Collider> cachedColliders_ = [];

    public static T AddMissingComponent<T>(SceneObject sceneObject) where T : Component, new() =>
        sceneObject.GetComponent<T>() ?? sceneObject.AddComponent<T>();

    /// <summary>Clones the object as its sibling, at the same position.</summary>
    public static SceneObject Duplicate(SceneObject sceneObject, bool? setActive = null)
    {
        var copy = EngineObject.Instantiate(sceneObject, sceneObject.Transform.Parent);
        if (setActive is { } active)
            copy.SetActive(active);
        return copy;
    }

    public static SceneObject Duplicate(Component component, bool? setActive = null) => Duplicate(component.SceneObject, setActive);

    public static T Duplicate<T>(Component component, bool? setActive = null) where T : Component =>
        Duplicate(component.SceneObject, setActive).GetComponent<T>()!;

    /// <summary>Calls the action with the first such component of each object, parents before children.</summary>
    public static void ForeachComponent<T>(Transform parent, Action<T> action) where T : class
    {
        if (parent.SceneObject.GetComponent<T>() is { } component)
            action(component);
        for (var i = 0; i < parent.ChildCount; i++)
            ForeachComponent(parent.GetChild(i), action);
    }

    public static T? GetComponentInParents<T>(SceneObject sceneObject) where T : class => sceneObject.GetComponentInParent<T>();

    /// <summary>Whether the child lies somewhere below the parent.</summary>
    public static bool Contains(Transform parent, Transform child) => child != parent && child.IsChildOf(parent);

    public static SceneObject? FindChild(SceneObject? parent, string name, bool strongMatch) =>
        parent.Exists() ? FindChild(parent.Transform, name, false, strongMatch)?.SceneObject : null;

    /// <summary>Finds a descendant by name. A node's direct children are checked before anything deeper.</summary>
    /// <param name="strongMatch">The names must be equal; otherwise the child's name need only contain the other.</param>
    public static Transform? FindChild(Transform parent, string name, bool ignoreCase, bool strongMatch)
    {
        var comparison = ignoreCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (strongMatch ? child.Name.Equals(name, comparison) : child.Name.Contains(name, comparison))
                return child;
        }

        for (var i = 0; i < parent.ChildCount; i++)
        {
            if (FindChild(parent.GetChild(i), name, ignoreCase, strongMatch) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Finds the node itself or its nearest ancestor with this name.</summary>
    public static bool TryGetParentByName(Transform target, string? name, out Transform? parent)
    {
        parent = string.IsNullOrEmpty(name) ? null : target;
        while (parent is not null && parent.Name != name)
            parent = parent.Parent;
        return parent is not null;
    }

    public static List<Transform> FindTopLevelSceneObjects()
    {
        var roots = new List<Transform>();
        Scenes.FindAll(roots);
        roots.RemoveAll(static transform => transform.Parent is not null);
        return roots;
    }

    /// <summary>The names from the object up to its root: "Hand/Arm/Body".</summary>
    public static string GetFullPath(SceneObject sceneObject) => GetFullPath(sceneObject.Transform);

    public static string GetFullPath(Transform transform) =>
        transform.Parent is { } parent ? $"{transform.Name}/{GetFullPath(parent)}" : transform.Name;

    public static void SetLayer(SceneObject sceneObject, int layer) => SetLayerRecursive(sceneObject, layer);

    public static void SetLayerRecursive(SceneObject sceneObject, int layer)
    {
        sceneObject.GetComponentsInChildren(cachedTransforms_, includeInactive: true);
        foreach (var transform in cachedTransforms_)
            transform.SceneObject.Layer = layer;
        cachedTransforms_.Clear();
    }

    /// <summary>True when the object has the tag, or has it in lower case in its name: "Enemy [boss]".</summary>
    public static bool HasTag(SceneObject sceneObject, string tag) =>
        sceneObject.Tag == tag || sceneObject.Name.ToLowerInvariant().Contains($"[{tag}]", StringComparison.Ordinal);

    public static bool HasAnyTag(SceneObject sceneObject, string tag1, string tag2) =>
        HasTag(sceneObject, tag1) || HasTag(sceneObject, tag2);

    public static void SwitchActive(SceneObject? sceneObject, bool activate)
    {
        if (sceneObject.Exists())
            sceneObject.SetActive(activate);
        else
            Exc.Report(ExcMap.RUNTIME_WARNING, data: "Obj is null");
    }

    /// <summary>Enables or disables the first collider of each object.</summary>
    public static void SwitchColliders(SceneObject sceneObject, bool active) =>
        ForeachComponent<Collider>(sceneObject.Transform, collider => collider.Enabled = active);

    /// <summary>Calculates the bounding box of the renderers and colliders of the object and its descendants.</summary>
    public static bool TryCalculateBounds(SceneObject sceneObject, out Bounds bounds)
    {
        sceneObject.GetComponentsInChildren(cachedRenderers_);
        sceneObject.GetComponentsInChildren(cachedColliders_);
        var found = TryCalculateBounds(cachedRenderers_, cachedColliders_, out bounds);
        cachedRenderers_.Clear();
        cachedColliders_.Clear();
        return found;
    }

    public static bool TryCalculateRendererBounds(SceneObject sceneObject, out Bounds bounds)
    {
        sceneObject.GetComponentsInChildren(cachedRenderers_);
        var found = TryCalculateBounds(cachedRenderers_, [], out bounds);
        cachedRenderers_.Clear();
        return found;
    }

    public static bool TryCalculateBounds(List<Renderer> renderers, List<Collider> colliders, out Bounds bounds)
    {
        var hasBounds = false;
        bounds = default;
        foreach (var renderer in renderers)
        {
            if (renderer.Exists())
                EncapsulateBounds(ref hasBounds, ref bounds, renderer.Bounds);
        }

        foreach (var collider in colliders)
        {
            if (collider.Exists())
                EncapsulateBounds(ref hasBounds, ref bounds, collider.Bounds);
        }

        return hasBounds;
    }

    public static void EncapsulateBounds(ref bool hasBounds, ref Bounds accumulator, Bounds add)
    {
        accumulator = hasBounds ? accumulator.Encapsulate(add) : add;
        hasBounds = true;
    }

    /// <summary>The bounding box of the renderers, without particles.</summary>
    public static Bounds? GetBounds(SceneObject sceneObject) => GetBounds([sceneObject]);

    public static Bounds? GetBounds(IEnumerable<SceneObject> sceneObjects)
    {
        var hasBounds = false;
        var bounds = default(Bounds);
        foreach (var sceneObject in sceneObjects)
        {
            sceneObject.GetComponentsInChildren(cachedRenderers_);
            foreach (var renderer in cachedRenderers_)
            {
                if (renderer is not ParticleRenderer)
                    EncapsulateBounds(ref hasBounds, ref bounds, renderer.Bounds);
            }
        }

        cachedRenderers_.Clear();
        return hasBounds ? bounds : null;
    }

    /// <summary>Gives materials from bundles the shaders of the running build.</summary>
    public static void ReassignShaders(SceneObject sceneObject)
    {
        sceneObject.GetComponentsInChildren(cachedRenderers_, includeInactive: true);
        foreach (var renderer in cachedRenderers_)
        {
            foreach (var material in renderer.SharedMaterials)
                ReassignShader(material);
        }

        cachedRenderers_.Clear();
    }

    public static void ReassignShader(Material? material)
    {
        if (material.Exists() && Shader.Find(material.Shader.Name) is { } shader)
            material.Shader = shader;
    }

    /// <summary>Destroys the object: at the end of the frame while the game runs, else at once.</summary>
    public static void Destroy(EngineObject? engineObject)
    {
        if (Application.IsPlaying)
            EngineObject.Destroy(engineObject);
        else
            EngineObject.DestroyNow(engineObject);
    }

    /// <summary>Destroys the object, unless its scene is being unloaded.</summary>
    public static void DestroySceneObject(SceneObject? sceneObject)
    {
        if (sceneObject.Exists() && sceneObject.Scene.RootCount > 0)
            Destroy(sceneObject);
    }

    /// <summary>Compares objects whose names are numbers. Any other name counts as 0.</summary>
    public static int CustomNumericSort(Transform x, Transform y) =>
        TryConvertToFloat(x.Name, 0).CompareTo(TryConvertToFloat(y.Name, 0));

    public static float TryConvertToFloat(string source, float defaultValue)
    {
        if (float.TryParse(source, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var number))
            return number;
        Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, data: $"Unable to convert {source} to float");
        return defaultValue;
    }
}
