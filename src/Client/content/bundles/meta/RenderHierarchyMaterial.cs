using System.Numerics;
using Newtonsoft.Json;

namespace ObrelBundles;

public sealed class RenderHierarchyMaterial
{
    public int id;
    public string name = "";
    public string shaderName = "";

    /// <summary>The render queue; 0 keeps the shader's own.</summary>
    public int renderQueue;

    /// <summary>The property values, in the shader's order: that is how their defaults are found.</summary>
    public List<ShaderProperty> shaderProperties = [];
    public List<ShaderProperty> shaderTags = [];
    public List<RenderHierarchyMaterialTextureSettings> textureSettings = [];

    [JsonIgnore] public Material? material;
}

public sealed class RenderHierarchyMaterialTextureSettings
{
    /// <summary>The index of the texture in the <see cref="TexturesHolder"/>.</summary>
    public int id;
    public string name = "";
    public Vector2 scale;
    public Vector2 offset;
}
