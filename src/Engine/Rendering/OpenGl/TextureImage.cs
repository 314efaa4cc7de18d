/*
 * Keeps a GPU image for each texture that gets bound, and brings it up to date at the moment of
 * binding. Bind finds or makes the image, which hangs on the texture itself, and BindAndRefresh
 * then uploads whatever differs: the whole picture after a change of size, else just the changed
 * rows. Upload works on the image bound at that moment, so binding has to come first.
 */
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>The copy of a texture on the GPU.</summary>
internal sealed unsafe class TextureImage : GpuResource
{
    private static Texture? white;

    private readonly uint image = Graphics.Gl.GenTexture();
    private int width;
    private int height;
    private bool repeats;

    private TextureImage() { }

    /// <summary>Binds the texture, uploading its changes first. Null binds a white one.</summary>
    /// <param name="repeats">Whether the picture goes on beyond its edges.</param>
    public static void Bind(Texture? texture, bool repeats = false)
    {
        texture = texture.OrNone() ?? (white ??= new Texture(1, 1));
        if (texture.Image is not { IsUsable: true })
        {
            texture.Image?.Dispose();
            texture.Image = new TextureImage();
        }

        texture.Image.BindAndRefresh(texture, repeats);
    }

    protected override void Release(GL gl) => gl.DeleteTexture(image);

    [ResetsStatics]
    private static void ResetStatics() => white = null;

    private void BindAndRefresh(Texture texture, bool shallRepeat)
    {
        var gl = Graphics.Gl;
        gl.BindTexture(TextureTarget.Texture2D, image);
        // Both sizes start at 0, so a fresh image differs from its texture and takes the full
        // upload.
        bool isNew = width != texture.Width || height != texture.Height;
        if (isNew || texture.ChangedFrom != texture.ChangedTo)
            Upload(gl, texture, isNew);
        // A new image gets its wrap mode even when the flag matches, because OpenGL starts a
        // texture with repeat while the field starts as false.
        if (repeats == shallRepeat && !isNew)
            return;
        repeats = shallRepeat;
        int wrap = (int)(repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
    }

    private void Upload(GL gl, Texture texture, bool isNew)
    {
        var (inside, format) = texture.BytesPerPixel == 1 ? (InternalFormat.R8, PixelFormat.Red) : (InternalFormat.Rgba8, PixelFormat.Rgba);
        // Rows lie without padding. By default OpenGL expects each to start at a multiple of 4
        // bytes, so a one-byte picture 5 wide would be read at 8 bytes a row.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* pixels = texture.Pixels)
        {
            if (isNew)
            {
                (width, height) = (texture.Width, texture.Height);
                gl.TexImage2D(TextureTarget.Texture2D, 0, inside, (uint)width, (uint)height, 0, format, PixelType.UnsignedByte, pixels);
                gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
                gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
                    (int)(texture.HasMipmaps ? GLEnum.LinearMipmapLinear : GLEnum.Linear));

                // A canvas for 1080 units is mostly shown at two thirds: its pictures stay sharp there, and smooth where they are smaller.
                gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.7f);
            }
            else
            {
                // ChangedTo is exclusive: 10 and 15 mean the 5 rows from 10 to 14, read from byte
                // 10 * 256 * 4 = 10240 in an RGBA picture 256 wide.
                int from = texture.ChangedFrom, rows = texture.ChangedTo - from;
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, from, (uint)width, (uint)rows, format, PixelType.UnsignedByte,
                    pixels + (long)from * width * texture.BytesPerPixel);
            }
        }

        if (texture.HasMipmaps)
            gl.GenerateMipmap(TextureTarget.Texture2D);
        texture.TakeChanges();
    }
}
