using System.Numerics;
using Newtonsoft.Json;

namespace ObrelBundles;

public sealed class RenderHierarchyMaterial
{
    public int id;
    public string name = "";
    public string shaderName = "";

    /// <summary>0 leaves the shader's own.</summary>
    public int renderQueue;

    /// <summary>In the shader's order: that is how their defaults are found.</summary>
    public List<ShaderProperty> shaderProperties = [];
    public List<ShaderProperty> shaderTags = [];
    public List<RenderHierarchyMaterialTextureSettings> textureSettings = [];

    [JsonIgnore] public Material? material;
}

public sealed class RenderHierarchyMaterialTextureSettings
{
    /// <summary>The place of the texture in the <see cref="TexturesHolder"/>.</summary>
    public int id;
    public string name = "";
    public Vector2 scale;
    public Vector2 offset;
}
