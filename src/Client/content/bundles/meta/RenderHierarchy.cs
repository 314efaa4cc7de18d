using Newtonsoft.Json;

namespace ObrelBundles;

/// <summary>
/// The nodes of a bundle's template and the materials on them, as the content builder writes and the client reads them.
/// Once restored it points at the last instance that was made with it, never at an older one.
/// </summary>
public sealed class RenderHierarchy
{
    /// <summary>The name of the hierarchy's text asset in a bundle. Existing bundles use this spelling.</summary>
    public const string AssetName = "renderHiearchyMeta";

    /// <summary>The nodes, every parent before its children.</summary>
    public List<RenderHierarchyNode> hierarchy = [];
    public List<RenderHierarchyMaterial> materials = [];

    /// <summary>Unused: the list of the <see cref="TexturesHolder"/> is read instead.</summary>
    public List<ExternalTexture> externalTextures = [];

    /// <summary>Parses the JSON. Returns null when it describes no valid hierarchy.</summary>
    public static RenderHierarchy? Parse(string json) => BundleMeta.Parse<RenderHierarchy>(json, AssetName) is { } read && !read.HasHoles() ? read : null;

    public string ToJson() => BundleMeta.Write(this);

    private bool HasHoles() =>
        HasHole(hierarchy) || HasHole(materials)
        || materials.Exists(material => HasHole(material.shaderProperties) || HasHole(material.shaderTags) || HasHole(material.textureSettings));

    private static bool HasHole<T>(List<T> list) => list.Exists(item => item is null);
}

public sealed class RenderHierarchyNode
{
    public int id;

    /// <summary>The node's index among the children of its parent.</summary>
    public int childId;
    public string name = "";

    /// <summary>The parent's index in the list of nodes; negative for the root.</summary>
    public int parent;

    /// <summary>Indices into the list of materials, slot by slot. Equal neighbours share one slot.</summary>
    public List<int> materialId = [];

    [JsonIgnore] public Transform? transform;
    [JsonIgnore] public Renderer? renderer;
}
