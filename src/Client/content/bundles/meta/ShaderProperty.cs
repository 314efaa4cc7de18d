namespace ObrelBundles;

/// <summary>The type of a shader property. The numbers match <see cref="Shader.PropertyKind"/> and are stored in bundles.</summary>
public enum ShaderPropertyType
{
    COLOR = 0,
    FLOAT = 1,
    RANGE = 2,
    TEX_ENV = 3,
    VECTOR = 4,
}

public sealed class ShaderProperty
{
    public ShaderPropertyType type;
    public int index;
    public string name = "";

    /// <summary>
    /// "FF8000FF", "0.5", "1;0;0;1", or the index of a texture in the <see cref="TexturesHolder"/>. Empty for the shader's default.
    /// </summary>
    public string value = "";

    private string TypeText => type switch
    {
        ShaderPropertyType.COLOR => "color",
        ShaderPropertyType.FLOAT => "float",
        ShaderPropertyType.RANGE => "range",
        ShaderPropertyType.TEX_ENV => "texture",
        ShaderPropertyType.VECTOR => "vector",
        _ => type.ToString(),
    };

    public override string ToString() => $"ShaderProperty {name}:{value} ({TypeText})";
}
