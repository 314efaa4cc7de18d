/*
 * Holds sprite rectangles together with their decoded picture, and reads and writes them as a
 * file: a count, the entries, then the encoded picture up to the end. Both loaders use Read in
 * Prepare, which checks each entry against the picture, and Build in Finish, which makes the
 * sprites. The sprite loader accepts one entry only; the atlas loader wraps all of them and has
 * them named in Link.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A picture with the places of sprites on it. A file of one sprite and one of a whole atlas have the same form.</summary>
internal sealed record SpriteFile(IReadOnlyList<SpriteFile.Entry> Sprites, ImageData Image)
{
    public const string SpriteExtension = ".sprite";
    public const string AtlasExtension = ".atlas";

    /// <summary>
    /// Ten floats of 4 bytes, plus at least one byte for the length in front of the name. It has to
    /// change along with the fields in Write.
    /// </summary>
    private const int SmallestEntry = 41;

    public static byte[] Write(IReadOnlyList<Entry> sprites, ReadOnlySpan<byte> picture)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(sprites.Count);
        foreach (var (name, rect, pivot, border) in sprites)
        {
            writer.Write(name);
            foreach (float number in (ReadOnlySpan<float>)[rect.X, rect.Y, rect.Width, rect.Height, pivot.X, pivot.Y, border.X, border.Y, border.Z, border.W])
                writer.Write(number);
        }

        // No length is stored for the picture, so it has to come last.
        writer.Write(picture);
        writer.Flush();
        return file.ToArray();
    }

    private static SpriteFile Read(Stream file)
    {
        using var reader = new BinaryReader(file);
        int count = reader.ReadInt32();
        // Checked before the array is allocated: 100 sprites need a file of at least 4100 bytes.
        // Longer names can still run past the end, and then the reader throws.
        if (count < 0 || (long)count * SmallestEntry > file.Length)
            throw new InvalidDataException($"It promises {count} sprites and ends before them.");
        var sprites = new Entry[count];
        for (int i = 0; i < count; i++)
        {
            string name = reader.ReadString();
            // Arguments are evaluated from left to right, so these reads match the order of the
            // numbers in Write.
            var rect = new Rect(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
            sprites[i] = new Entry(name, rect, new Vector2(reader.ReadSingle(), reader.ReadSingle()),
                new Vector4(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()));
        }

        var image = TextureLoader.Decode(TextureLoader.ReadRest(file));
        // The entries can be checked only now, since the picture's size is known after decoding.
        foreach (var sprite in sprites)
        {
            if (!sprite.FitsInto(image))
                throw new InvalidDataException($"The sprite '{sprite.Name}' lies outside the picture, or its border outside the sprite.");
        }

        return new SpriteFile(sprites, image);
    }

    private Sprite[] Build()
    {
        // All sprites of the file share this one texture.
        var texture = new Texture(Image, hasMipmaps: true);
        return [.. Sprites.Select(entry => new Sprite(texture, entry.Rect, entry.Pivot, entry.Border) { Name = entry.Name })];
    }

    /// <param name="Rect">In pixels from the lower left corner of the picture.</param>
    /// <param name="Border">Left, bottom, right, top.</param>
    public readonly record struct Entry(string Name, Rect Rect, Vector2 Pivot, Vector4 Border)
    {
        /// <summary>
        /// NaN fails these comparisons and is rejected. Borders may meet but not overlap: a sprite
        /// 10 wide takes 6 and 4, not 6 and 5. The pivot only has to be finite and may lie outside
        /// the sprite.
        /// </summary>
        public bool FitsInto(ImageData image) =>
            Rect is { X: >= 0, Y: >= 0, Width: > 0, Height: > 0 } && Rect.Right <= image.Width && Rect.Top <= image.Height
            && float.IsFinite(Pivot.X + Pivot.Y) && Border is { X: >= 0, Y: >= 0, Z: >= 0, W: >= 0 }
            && Border.X + Border.Z <= Rect.Width && Border.Y + Border.W <= Rect.Height;
    }

    internal sealed class SpriteLoader : IAssetLoader
    {
        public Type AssetType => typeof(Sprite);

        public object Prepare(Stream file, string name) =>
            Read(file) is { Sprites.Count: 1 } one ? one : throw new InvalidDataException("It has to hold exactly one sprite.");

        /// <summary>
        /// Prepare has let through exactly one sprite, so the first one exists.
        /// </summary>
        public EngineObject Finish(object prepared) => ((SpriteFile)prepared).Build()[0];
    }

    internal sealed class AtlasLoader : ILinkedAssetLoader
    {
        public Type AssetType => typeof(SpriteAtlas);

        public object Prepare(Stream file, string name) => Read(file);

        public EngineObject Finish(object prepared) => new SpriteAtlas(((SpriteFile)prepared).Build());

        public void Link(object prepared, EngineObject asset, AssetFinder assets) => ((SpriteAtlas)asset).NameSprites();
    }
}
