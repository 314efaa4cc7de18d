/*
 * Checks that meshes, materials, textures and sprite atlases survive being written to an asset
 * bundle and read back, and that damaged entries are refused one by one. Each test makes its file
 * contents in memory, packs them with Write into a bundle at a path of its own, and opens that
 * bundle again. Picture supplies PNG bytes of one colour, and PixelAt reads a texel back for
 * comparison.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

public sealed class GraphicsFilesTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    /// <summary>
    /// A new random name for each test, so that tests running side by side do not write the same
    /// file.
    /// </summary>
    private readonly string path = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}{AssetBundle.Extension}");

    public void Dispose()
    {
        host.Dispose();
        File.Delete(path);
    }

    [Fact]
    public void WhatIsWrittenReadsBackEqualWithItsReferences()
    {
        var mesh = new Mesh();
        mesh.Set([new(0, 0, 0), new(0, 1, 0), new(1, 0, 2)], [0, 1, 2], colors: [new(1, 2, 3), new(4, 5, 6), new(7, 8, 9)]);
        // The file name ties the material's texture to the entry coin.png in the bundle.
        var texture = new Texture(4, 2) { FileName = "coin.png" };
        var material = new Material(Shader.Find("Mobile/Diffuse")!) { RenderQueue = 7, Color = new Color(1, 0.5f, 0), MainTexture = texture };
        material.SetVector("_Other", new Vector4(1, 2, 3, 4));
        material.SetTextureScale("_MainTex", new Vector2(2, 3));
        var icons = new SpriteAtlasWriter();
        icons.Add("red", Picture(30, 20, SKColors.Red), new Vector4(1, 2, 3, 4));
        icons.Add("green", Picture(10, 40, SKColors.Lime), pivot: Vector2.Zero);
        // The mesh and the material share the name "thing". Load is called without an ending, so
        // the type asked for has to pick the entry.
        Write(("coin.png", Picture(4, 2, SKColors.White)), ("thing.mesh", MeshFile.Write(mesh)), ("thing.material", MaterialFile.Write(material)), ("icons.atlas", icons.Write()));

        var bundle = AssetBundle.Open(path)!;
        var readMesh = bundle.Load<Mesh>("thing")!;
        Assert.Equal(mesh.Points, readMesh.Points);
        Assert.Equal(mesh.Triangles, readMesh.Triangles);
        Assert.Equal(mesh.Colors, readMesh.Colors);
        // The mesh was written without normals, and reading must not make some up.
        Assert.True(readMesh.Normals.IsEmpty);

        var readMaterial = bundle.Load<Material>("thing")!;
        // The reference must lead to the very texture that the bundle gives out by name, not to a
        // second one with equal content.
        Assert.Same(bundle.Load<Texture>("coin"), readMaterial.MainTexture);
        Assert.Equal((7, material.Color, material.GetVector("_Other")), (readMaterial.RenderQueue, readMaterial.Color, readMaterial.GetVector("_Other")));
        Assert.Equal(new Vector2(2, 3), readMaterial.GetTextureScale("_MainTex"));

        var atlas = bundle.Load<SpriteAtlas>("icons")!;
        Assert.Null(atlas.Find("blue"));
        var red = atlas.Find("red")!;
        Assert.Equal((new Vector2(30, 20), new Vector4(1, 2, 3, 4)), (red.Rect.Size, red.Border));
        // The texel under a corner of the sprite must have the sprite's colour. This shows that
        // the stored corners fit the place where the picture was packed.
        Assert.Equal(new byte[] { 255, 0, 0, 255 }, PixelAt(red.Texture, red.Corners[2]));
        var green = atlas.Find("green")!;
        Assert.Same(red.Texture, green.Texture);
        Assert.Equal(new byte[] { 0, 255, 0, 255 }, PixelAt(green.Texture, green.Corners[2]));
        Assert.Same(green, bundle.FindReferenced(green.NameInFiles, typeof(Sprite)));
    }

    /// <summary>
    /// Five of the six entries are damaged: two meshes with one byte changed, a sprite and a
    /// picture cut short, and an empty atlas. The intact sprite must still load, so one bad entry
    /// may not stop the others.
    /// </summary>
    [Fact]
    public void DamagedFilesGiveNoneAndOneWarningEach()
    {
        var mesh = new Mesh();
        mesh.Set([new(0, 0, 0), new(0, 1, 0), new(1, 0, 2)], [0, 1, 2]);
        byte[] wrongCorner = MeshFile.Write(mesh);
        // Changing a byte keeps the length right, so the file can be refused for its content
        // alone.
        wrongCorner[^1] = 0x7f;
        byte[] hugeCount = MeshFile.Write(mesh);
        hugeCount[3] = 0x7f;
        var icons = new SpriteAtlasWriter();
        icons.Add("red", Picture(30, 20, SKColors.Red));
        byte[] sprite = icons.Write();
        Write(("corner.mesh", wrongCorner), ("count.mesh", hugeCount), ("cut.sprite", sprite[..60]), ("cut.png", Picture(30, 20, SKColors.Red)[..50]), ("empty.atlas", []), ("whole.sprite", sprite));
        var warnings = new List<string>();
        EngineConsole.Received += (text, _, kind) => warnings.Add($"{kind} {text}");

        var bundle = AssetBundle.Open(path)!;
        Assert.Equal(["red"], bundle.LoadAll<EngineObject>().Select(asset => asset.Name));
        Assert.Equal(5, warnings.Count(line => line.StartsWith(nameof(LogKind.Warning))));
        // Together with the line above, this rules out lines of other kinds as well as a second
        // warning for the same entry.
        Assert.Equal(5, warnings.Count);
    }

    private static byte[] Picture(int width, int height, SKColor color)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(color);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// Four bytes to a pixel, row after row. In a 4 by 4 texture, (0.5, 0.25) is column 2 of row 1
    /// and starts at (1 * 4 + 2) * 4 = 24.
    /// </summary>
    private static byte[] PixelAt(Texture texture, Vector2 uv)
    {
        int place = ((int)(uv.Y * texture.Height) * texture.Width + (int)(uv.X * texture.Width)) * 4;
        return texture.Pixels.Slice(place, 4).ToArray();
    }

    /// <summary>
    /// The writer is disposed when the method ends, so the bundle is finished before a test opens
    /// it.
    /// </summary>
    private void Write(params (string Name, byte[] Content)[] files)
    {
        using var writer = new AssetBundleWriter(path);
        foreach (var (name, content) in files)
            writer.Add(name, content);
    }
}
