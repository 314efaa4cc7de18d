using System.Runtime.InteropServices;
using ImGuiNET;

namespace Quarn.Engine;

/// <summary>
/// The font atlas for text fields, which ImGui draws itself. Its fonts are fixed while a frame runs: a new size is baked before the next one, and
/// until then the nearest size is used, scaled.
/// </summary>
internal sealed unsafe class GuiFonts : IDisposable
{
    private const int MostSizes = 12;

    /// <summary>Latin, Cyrillic, punctuation, currencies, letter-like signs; pairs of first and last.</summary>
    private static readonly ushort[] Characters = [0x20, 0x17F, 0x400, 0x52F, 0x2010, 0x205E, 0x20A0, 0x20C0, 0x2100, 0x2122, 0];

    private readonly List<int> sizes = [GuiStyle.UsualFontSize];
    private readonly List<ImFontPtr> fonts = [];
    private readonly byte* file;
    private readonly int fileLength;
    private readonly ushort* ranges;
    private bool isStale = true;

    public GuiFonts()
    {
        byte[] source = FontFace.Files.Single(file => file.BareName == "Roboto-Medium").Content;
        fileLength = source.Length;
        file = (byte*)NativeMemory.Alloc((nuint)fileLength);
        source.CopyTo(new Span<byte>(file, fileLength));
        ranges = (ushort*)NativeMemory.Alloc((nuint)Characters.Length * sizeof(ushort));
        Characters.CopyTo(new Span<ushort>(ranges, Characters.Length));
    }

    /// <summary>The atlas texture; null until the first <see cref="Bake"/>.</summary>
    public Texture? Picture { get; private set; }

    /// <param name="scale">The scale at which the returned font has the wanted size.</param>
    public ImFontPtr Find(float size, out float scale)
    {
        int wanted = (int)MathF.Round(size);
        int nearest = 0;
        for (int i = 0; i < fonts.Count; i++)
        {
            if (Math.Abs(sizes[i] - wanted) < Math.Abs(sizes[nearest] - wanted))
                nearest = i;
        }

        if (sizes[nearest] != wanted && !sizes.Contains(wanted))
        {
            sizes.Add(wanted);
            isStale = true;
        }

        scale = size / sizes[nearest];
        return fonts[nearest];
    }

    /// <summary>Rebuilds the atlas if a new size was asked for. Call it between frames.</summary>
    public void Bake()
    {
        if (!isStale)
            return;
        isStale = false;
        if (sizes.Count > MostSizes)
            sizes.RemoveRange(0, sizes.Count - MostSizes);
        var atlas = ImGui.GetIO().Fonts;
        atlas.Clear();
        fonts.Clear();

        // ImGui counts from the highest to the lowest point, all others in ems.
        float heightOfEm = FontFace.Medium.Ascent + FontFace.Medium.Descent;
        var config = new ImFontConfigPtr(ImGuiNative.ImFontConfig_ImFontConfig()) { FontDataOwnedByAtlas = false };
        foreach (int size in sizes)
            fonts.Add(atlas.AddFontFromMemoryTTF((nint)file, fileLength, size * heightOfEm, config, (nint)ranges));
        config.Destroy();
        atlas.GetTexDataAsAlpha8(out byte* pixels, out int width, out int height);
        Picture = new Texture(width, height, 1, pixels: new Span<byte>(pixels, width * height).ToArray()) { Name = "Letters of text fields" };
        atlas.ClearTexData();
    }

    public void Dispose()
    {
        NativeMemory.Free(file);
        NativeMemory.Free(ranges);
    }
}
