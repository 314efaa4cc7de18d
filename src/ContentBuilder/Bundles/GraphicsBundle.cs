using ObrelBundles;

namespace Quarn.ContentBuilder.Bundles;

/// <summary>A bundle of shapes. Equal names share one mesh, and everything shares the few materials that the world is made of.</summary>
internal sealed class GraphicsBundle : IDisposable
{
    public const string FloorShader = "Quarn/Floor";

    private readonly AssetBundleWriter writer = new();
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly Dictionary<string, Material> materials = [];

    /// <summary>For what stands or lies in the world.</summary>
    public Material Plates => Get("plates", "Mobile/Diffuse");

    /// <summary>For what lies flat on the ground and is open where the ground is.</summary>
    public Material Flat => Get("flat", FloorShader);

    /// <summary>For what shines by itself.</summary>
    public Material Glow => Get("glow", "Unlit/Texture");

    /// <summary>Makes the mesh only if the bundle has none of this name.</summary>
    public Mesh Get(string name, Func<Mesh> make)
    {
        if (meshes.TryGetValue(name, out var mesh))
            return mesh;
        mesh = make();
        mesh.Name = $"meshes/{name}{MeshFile.Extension}";
        writer.Add(mesh.Name, MeshFile.Write(mesh));
        meshes.Add(name, mesh);
        return mesh;
    }

    public void Add(string name, NavMeshData navigation)
    {
        navigation.Name = name + NavMeshFile.Extension;
        writer.Add(navigation.Name, NavMeshFile.Write(navigation));
    }

    /// <summary>A template of which the client makes copies by itself, such as a shot.</summary>
    public void AddTemplate(string name, SceneObject root) => writer.AddTemplate(name + AssetBundle.TemplateExtension, root);

    /// <summary>The one thing that the bundle is for, with what the client needs to restore its materials.</summary>
    public void AddGraphics(string name, SceneObject root)
    {
        var meta = new RenderHierarchyWriter(root);
        if (meta.HasMaterials)
            root.AddComponent<TexturesHolder>(holder => holder.textures = [.. meta.Textures]);
        AddTemplate(name, root);
        writer.Add(RenderHierarchyWriter.FileName, meta.Write());
    }

    public void AddScene(string name, IReadOnlyList<SceneObject> roots) => writer.AddScene(name + ".scene", roots);

    public byte[] ToBytes() => writer.ToBytes();

    public void Dispose() => writer.Dispose();

    private Material Get(string name, string shader)
    {
        if (materials.TryGetValue(name, out var material))
            return material;
        material = new Material(Shader.Find(shader)!) { Name = $"materials/{name}{MaterialFile.Extension}" };
        writer.Add(material.Name, MaterialFile.Write(material));
        materials.Add(name, material);
        return material;
    }
}
