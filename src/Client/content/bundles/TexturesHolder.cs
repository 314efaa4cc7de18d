namespace ObrelBundles;

/// <summary>The list of textures on the root of a template. The material values of its bundle refer to textures by their index here.</summary>
public sealed class TexturesHolder : Component
{
    [Stored] public List<Texture?> textures = [];
    [Stored] public List<ExternalTexture> externalTextures = [];
}

public sealed class ExternalTexture
{
    [Stored] public int index = 0;
    [Stored] public string name = "";
}
