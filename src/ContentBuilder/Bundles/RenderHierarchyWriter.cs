using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quarn.ContentBuilder.Bundles;

/// <summary>
/// Describes the nodes of a template and the materials on them. The client finds each node again by its place among its parent's
/// children, and gives the materials their shaders and values back.
/// </summary>
internal sealed class RenderHierarchyWriter
{
    public const string FileName = "renderHiearchyMeta.txt";

    private const int textureKind = 3;

    private readonly JArray nodes = [];
    private readonly List<Material> materials = [];
    private readonly List<Texture> textures = [];
    private readonly JArray described;

    public RenderHierarchyWriter(SceneObject root)
    {
        Add(root, parent: -1, childId: 0);
        described = new JArray(materials.Select(Describe));
    }

    public bool HasMaterials => materials.Count > 0;

    /// <summary>The materials' values name textures by their places here.</summary>
    public IReadOnlyList<Texture> Textures => textures;

    public byte[] Write()
    {
        var file = new JObject { ["hierarchy"] = nodes, ["materials"] = described, ["externalTextures"] = new JArray() };
        return Encoding.UTF8.GetBytes(file.ToString(Formatting.None));
    }

    private void Add(SceneObject target, int parent, int childId)
    {
        int id = nodes.Count;
        nodes.Add(new JObject
        {
            ["id"] = id,
            ["childId"] = childId,
            ["name"] = target.Name,
            ["parent"] = parent,
            ["materialId"] = new JArray(MaterialsOf(target)),
        });
        for (int i = 0; i < target.Transform.ChildCount; i++)
            Add(target.Transform.GetChild(i).SceneObject, id, i);
    }

    private IEnumerable<int> MaterialsOf(SceneObject target)
    {
        if (target.GetComponent<Renderer>() is not { } renderer)
            return [];

        // Equal neighbours would be read as one slot.
        var slots = new List<Material>();
        foreach (var material in renderer.SharedMaterials)
        {
            if (material != null && material != slots.LastOrDefault())
                slots.Add(material);
        }

        renderer.SharedMaterials = [.. slots];
        return slots.Select(material => IndexIn(materials, material));
    }

    private JObject Describe(Material material, int id)
    {
        var shader = material.Shader;
        var properties = new JArray();
        var placements = new JArray();
        for (int i = 0; i < shader.PropertyCount; i++)
        {
            string name = shader.PropertyName(i);
            properties.Add(new JObject { ["type"] = shader.PropertyKind(i), ["index"] = i, ["name"] = name, ["value"] = ValueOf(material, name, shader.PropertyKind(i)) });
            if (shader.PropertyKind(i) != textureKind || material.GetTexture(name) is not { } texture)
                continue;
            var (scale, offset) = (material.GetTextureScale(name), material.GetTextureOffset(name));
            placements.Add(new JObject
            {
                ["id"] = IndexIn(textures, texture),
                ["name"] = name,
                ["scale"] = new JObject { ["x"] = scale.X, ["y"] = scale.Y },
                ["offset"] = new JObject { ["x"] = offset.X, ["y"] = offset.Y },
            });
        }

        return new JObject
        {
            ["id"] = id,
            ["name"] = Path.GetFileNameWithoutExtension(material.Name),
            ["shaderName"] = shader.Name,
            ["renderQueue"] = material.RenderQueue,
            ["shaderProperties"] = properties,
            ["shaderTags"] = new JArray(),
            ["textureSettings"] = placements,
        };
    }

    private string ValueOf(Material material, string property, int kind)
    {
        const int color = 0, vector = 4;
        switch (kind)
        {
            case color:
                var (r, g, b, a) = (Color32)material.GetColor(property);
                return $"{r:X2}{g:X2}{b:X2}{a:X2}";
            case textureKind:
                return material.GetTexture(property) is { } texture ? IndexIn(textures, texture).ToString(CultureInfo.InvariantCulture) : "";
            case vector:
                var value = material.GetVector(property);
                return string.Create(CultureInfo.InvariantCulture, $"{value.X};{value.Y};{value.Z};{value.W}");
            default:
                return material.GetFloat(property).ToString(CultureInfo.InvariantCulture);
        }
    }

    private static int IndexIn<T>(List<T> list, T item)
    {
        int index = list.IndexOf(item);
        if (index >= 0)
            return index;
        list.Add(item);
        return list.Count - 1;
    }
}
