/*
 * Turns a tree of scene objects into a JSON description of its nodes, materials and textures. The
 * constructor does the work: it walks the tree, collecting each material once, and then describes
 * the collected materials, which in turn collects their textures. Nodes, materials and textures
 * refer to each other by list index, so the lists may only grow. The walk also changes the
 * renderers it visits, so construct this before the objects are serialised, as
 * GraphicsBundle.AddGraphics does.
 */
using System.Globalization;
using System.Text;
using ObrelBundles;

namespace Quarn.ContentBuilder.Bundles;

/// <summary>
/// Describes the nodes of a template and the materials on them. The client finds each node again by its index among its parent's
/// children, and restores the materials' shaders and values.
/// </summary>
internal sealed class RenderHierarchyWriter
{
    public const string FileName = RenderHierarchy.AssetName + ".txt";

    private readonly RenderHierarchy meta = new();
    private readonly List<Material> materials = [];
    private readonly List<Texture> textures = [];

    public RenderHierarchyWriter(SceneObject root)
    {
        Add(root, parent: -1, childId: 0);
        // This has to follow the walk, which fills the list. Select passes each material's index
        // as its id, the same number that the nodes' materialId lists hold.
        meta.materials.AddRange(materials.Select(Describe));
    }

    public bool HasMaterials => materials.Count > 0;

    /// <summary>The textures in use; material values refer to them by their index here.</summary>
    public IReadOnlyList<Texture> Textures => textures;

    public byte[] Write() => Encoding.UTF8.GetBytes(meta.ToJson());

    private void Add(SceneObject target, int parent, int childId)
    {
        // The id is the node's place in the list, taken before it is added, so a parent precedes
        // its children. A root with children A and C, where A has a child B, gives root 0, A 1, B
        // 2 and C 3; C's childId is 1.
        int id = meta.hierarchy.Count;
        meta.hierarchy.Add(new RenderHierarchyNode { id = id, childId = childId, name = target.Name, parent = parent, materialId = MaterialsOf(target) });
        for (int i = 0; i < target.Transform.ChildCount; i++)
            Add(target.Transform.GetChild(i).SceneObject, id, i);
    }

    private List<int> MaterialsOf(SceneObject target)
    {
        if (target.GetComponent<Renderer>() is not { } renderer)
            return [];

        // Equal neighbours would be read as one slot.
        var slots = new List<Material>();
        foreach (var material in renderer.SharedMaterials)
        {
            // Empty slots go too, and the comparison is with the last slot kept: a, null, a, b, a
            // becomes a, b, a.
            if (material != null && material != slots.LastOrDefault())
                slots.Add(material);
        }

        // The renderer gets the shortened list, so that its slots match the indices returned here
        // one to one.
        renderer.SharedMaterials = [.. slots];
        return slots.ConvertAll(material => IndexIn(materials, material));
    }

    private RenderHierarchyMaterial Describe(Material material, int id)
    {
        var shader = material.Shader;
        var described = new RenderHierarchyMaterial
        {
            id = id,
            name = Path.GetFileNameWithoutExtension(material.Name),
            shaderName = shader.Name,
            renderQueue = material.RenderQueue,
        };
        for (int i = 0; i < shader.PropertyCount; i++)
        {
            string name = shader.PropertyName(i);
            var type = (ShaderPropertyType)shader.PropertyKind(i);
            described.shaderProperties.Add(new ShaderProperty { type = type, index = i, name = name, value = ValueOf(material, name, type) });
            // A texture property without a texture keeps its empty value from ValueOf and gets no
            // settings.
            if (type != ShaderPropertyType.TEX_ENV || material.GetTexture(name) is not { } texture)
                continue;
            described.textureSettings.Add(new RenderHierarchyMaterialTextureSettings
            {
                id = IndexIn(textures, texture),
                name = name,
                scale = material.GetTextureScale(name),
                offset = material.GetTextureOffset(name),
            });
        }

        return described;
    }

    private string ValueOf(Material material, string property, ShaderPropertyType type) => type switch
    {
        ShaderPropertyType.COLOR => ColorUtils.ColorToHex(material.GetColor(property), useAlpha: true),
        ShaderPropertyType.VECTOR => Vector3Utils.ToString(material.GetVector(property)),
        ShaderPropertyType.TEX_ENV => material.GetTexture(property) is { } texture ? IndexIn(textures, texture).ToString(CultureInfo.InvariantCulture) : "",
        _ => material.GetFloat(property).ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>
    /// Returns the item's index and appends the item first if it is new, so asking again for the
    /// same texture gives the same number.
    /// </summary>
    private static int IndexIn<T>(List<T> list, T item)
    {
        int index = list.IndexOf(item);
        if (index >= 0)
            return index;
        list.Add(item);
        return list.Count - 1;
    }
}
