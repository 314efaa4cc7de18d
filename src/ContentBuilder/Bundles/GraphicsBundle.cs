using ObrelBundles;

namespace Quarn.ContentBuilder.Bundles;

/// <summary>Builds a bundle of meshes and objects. Meshes are cached by name, and everything shares the world's few materials.</summary>
internal sealed class GraphicsBundle : IDisposable
{
    public const string FloorShader = "Quarn/Floor";

    private readonly AssetBundleWriter writer = new();
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly Dictionary<string, Material> materials = [];

    /// <summary>The lit material, for objects that stand or lie in the world.</summary>
    public Material Plates => Get("plates", "Mobile/Diffuse");

    /// <summary>The floor material, for flat shapes on the ground: the pit's opening is cut out of them too.</summary>
    public Material Flat => Get("flat", FloorShader);

    /// <summary>The unlit material.</summary>
    public Material Glow => Get("glow", "Unlit/Texture");

    /// <summary>Returns the mesh of this name, and creates it only if the bundle does not have it yet.</summary>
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

    /// <summary>Adds a template that the client instantiates by itself, such as a shot.</summary>
    public void AddTemplate(string name, SceneObject root) => writer.AddTemplate(name + AssetBundle.TemplateExtension, root);

    /// <summary>Adds the bundle's main object, with the data that the client needs to restore its materials.</summary>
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
