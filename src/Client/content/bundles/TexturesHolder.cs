namespace ObrelBundles;

/// <summary>Stands on the root of a template. The material values of its bundle name textures by their places here.</summary>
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
