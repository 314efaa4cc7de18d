/*
 * Reads and decodes an image in Prepare and makes the texture from it in Finish; SpriteFile uses
 * the same two helpers for its embedded picture.
 */
namespace Quarn.Engine;

/// <summary>Loads image files as textures with mipmaps.</summary>
internal sealed class TextureLoader : IAssetLoader
{
    public Type AssetType => typeof(Texture);

    public object Prepare(Stream file, string name) => Decode(ReadRest(file));

    public EngineObject Finish(object prepared) => new Texture((ImageData)prepared, hasMipmaps: true);

    internal static ImageData Decode(ReadOnlySpan<byte> picture) =>
        ImageData.Decode(picture) ?? throw new InvalidDataException($"It is damaged, or a side is longer than {ImageData.LargestSide} pixels.");

    internal static byte[] ReadRest(Stream file)
    {
        // Starts at the current position, so entries read before are left out.
        byte[] rest = new byte[file.Length - file.Position];
        file.ReadExactly(rest);
        return rest;
    }
}
