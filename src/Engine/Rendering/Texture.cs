namespace Quarn.Engine;

/// <summary>An image in memory. It is uploaded to the GPU when it is first drawn; rows count from the lower edge.</summary>
public sealed class Texture : EngineObject
{
    private readonly int bytesPerPixel;
    private byte[] pixels;

    /// <summary>Creates a white texture with mipmaps, for an image to be loaded into.</summary>
    public Texture(int width, int height) : this(width, height, 4, hasMipmaps: true) => pixels.AsSpan().Fill(255);

    internal Texture(ImageData image, bool hasMipmaps = false) : this(image.Width, image.Height, 4, hasMipmaps, image.Pixels) { }

    /// <param name="bytesPerPixel">4: premultiplied colour. 1: a single value, which the shader finds in red.</param>
    /// <param name="hasMipmaps">For pictures that are also drawn much smaller than they are.</param>
    internal Texture(int width, int height, int bytesPerPixel, bool hasMipmaps = false, byte[]? pixels = null)
    {
        if (width is < 1 or > ImageData.LargestSide || height is < 1 or > ImageData.LargestSide)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture of {width} x {height}; sides go from 1 to {ImageData.LargestSide}.");
        (Width, Height, this.bytesPerPixel, HasMipmaps) = (width, height, bytesPerPixel, hasMipmaps);
        this.pixels = pixels ?? new byte[width * height * bytesPerPixel];
        (ChangedFrom, ChangedTo) = (0, height);
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    public override long MemorySize => pixels.Length;

    internal int BytesPerPixel => bytesPerPixel;

    internal bool HasMipmaps { get; }

    internal ReadOnlySpan<byte> Pixels => pixels;

    /// <summary>The first row that has changed since the last upload; equal to <see cref="ChangedTo"/> when none has.</summary>
    internal int ChangedFrom { get; private set; }

    internal int ChangedTo { get; private set; }

    /// <summary>The copy on the GPU, made when the texture is first drawn.</summary>
    internal TextureImage? Image { get; set; }

    /// <summary>Takes over size and content of a PNG or JPEG file; false for a damaged one, which changes nothing.</summary>
    public bool LoadImage(ReadOnlySpan<byte> file)
    {
        if (bytesPerPixel != 4 || ImageData.Decode(file) is not { } image)
            return false;
        (Width, Height, pixels) = (image.Width, image.Height, image.Pixels);
        (ChangedFrom, ChangedTo) = (0, Height);
        return true;
    }

    /// <summary>Writes a part of the picture, the lowest row first.</summary>
    internal void Write(int x, int y, int width, int height, ReadOnlySpan<byte> rows)
    {
        if (x < 0 || y < 0 || width < 1 || height < 1 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"{width} x {height} pixels at {x}, {y} do not fit into texture '{Name}' of {Width} x {Height}.");
        int rowBytes = width * bytesPerPixel;
        for (int row = 0; row < height; row++)
            rows.Slice(row * rowBytes, rowBytes).CopyTo(pixels.AsSpan(((y + row) * Width + x) * bytesPerPixel));
        (ChangedFrom, ChangedTo) = ChangedFrom == ChangedTo ? (y, y + height) : (Math.Min(ChangedFrom, y), Math.Max(ChangedTo, y + height));
    }

    internal override EngineObject CopyAsset() => new Texture(Width, Height, bytesPerPixel, HasMipmaps, [.. pixels]);

    internal override void DestroySelf()
    {
        Image?.Dispose();
        base.DestroySelf();
    }

    internal void TakeChanges() => (ChangedFrom, ChangedTo) = (0, 0);
}
