/*
 * Checks the renderer by its finished pixels: lighting, shadows, floor openings, transparency and
 * backgrounds, and also garbage and the number of live graphics resources. A test first creates a
 * DrawnHost, then fills the scene, and calls Draw for a picture or steps the host where pixels do
 * not matter. Places are given in the world, turned into screen points by the camera and looked up
 * with At. AddLight sets the light that the lit tests share.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

public class PictureTests
{
    private static readonly Color Top = new Color32(0xC9, 0xF0, 0xE0);

    [Fact]
    public void ATopInFullLightHasExactlyItsColour()
    {
        using var host = new DrawnHost();
        AddLight();
        var square = DrawnHost.AddSquare("Mobile/Diffuse", Top, new Vector3(2, 0, 3));
        using var picture = host.Draw();
        // The square's centre lies 2 right of and 3 above the middle of the picture, which is
        // pixel (70, 80).
        Assert.Equal((Color32)Top, At(picture, host.Camera.WorldToScreen(square.Transform.Position)));
        // The square covers x from 1 to 3, so the origin shows the camera's own background and not
        // the blue of the host.
        Assert.Equal(new Color32(0, 0, 0), At(picture, host.Camera.WorldToScreen(default)));
    }

    [Fact]
    public void ShadowsFallOnTheFloorAwayFromTheLight()
    {
        using var host = new DrawnHost();
        AddLight();
        DrawnHost.AddSquare("Quarn/Floor", Color.White, default, 5);
        // One unit wide and 2 above the floor. From the camera it hides the floor just to x =
        // 0.625, so the shadow around x = 2 is in plain sight.
        DrawnHost.AddSquare("Mobile/Diffuse", Top, new Vector3(0, 2, 0), 0.5f);
        using var picture = host.Draw();

        // The light comes from the left: a thing 2 above the floor darkens it 2 to its right.
        Assert.Equal(new Color32(128, 128, 128), At(picture, host.Camera.WorldToScreen(new Vector3(2, 0, 0))));
        // The mirrored place must stay bright, which catches a shadow thrown the wrong way.
        Assert.Equal(new Color32(255, 255, 255), At(picture, host.Camera.WorldToScreen(new Vector3(-2, 0, 0))));
    }

    [Fact]
    public void AnOpeningShowsWhatLiesBelowTheFloorAndFollowsItsScale()
    {
        using var host = new DrawnHost();
        DrawnHost.AddSquare("Quarn/Floor", Color.White, default, 5);
        DrawnHost.AddSquare("Unlit/Texture", new Color(1, 0, 0), new Vector3(0, -2, 0), 5);
        var pit = new SceneObject("Pit").AddComponent<FloorOpening>();
        // The pit hangs 3 above the floor and must open it all the same, around x = 1.
        pit.Transform.Position = new Vector3(1, 3, 0);
        foreach (float scale in new[] { 1f, 2.5f })
        {
            pit.Transform.LocalScale = new Vector3(scale);
            using var picture = host.Draw();
            // The rim lies at x = 1 + scale, so the two samples are 0.2 inside and 0.2 outside:
            // 1.8 and 2.2 at first, then 3.3 and 3.7.
            Assert.Equal(new Color32(255, 0, 0), At(picture, host.Camera.WorldToScreen(new Vector3(1 + scale - 0.2f, 0, 0))));
            Assert.Equal(new Color32(255, 255, 255), At(picture, host.Camera.WorldToScreen(new Vector3(1 + scale + 0.2f, 0, 0))));
        }
    }

    [Fact]
    public void SeeThroughThingsShowWhatIsBehindThemButNotTheirOwnInside()
    {
        using var host = new DrawnHost();
        DrawnHost.AddSquare("Unlit/Texture", Color.White, default, 5);
        var plates = new Mesh();
        // Two level plates in one mesh, one a unit above the other, so that from above the thing
        // covers itself.
        plates.Set([new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1), new(-1, 1, -1), new(-1, 1, 1), new(1, 1, 1), new(1, 1, -1)],
            [0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7]);
        var thing = DrawnHost.AddSquare("Unlit/Texture", Color.Black, default);
        thing.Mesh = plates;
        thing.Material.Color = new Color(0, 0, 0, 0.5f);
        using var picture = host.Draw();
        // One layer of half-clear black over white leaves 255 * 0.5, about 128. If both plates
        // were blended it would be near 64.
        Assert.Equal(128, At(picture, host.Camera.WorldToScreen(default)).R, 1f);
    }

    /// <summary>
    /// Two backgrounds exist. The camera's green shows when its mask hides everything; the host's
    /// blue shows when no camera is enabled.
    /// </summary>
    [Fact]
    public void WithoutACameraOrLayersTheBackgroundRemains()
    {
        using var host = new DrawnHost();
        DrawnHost.AddSquare("Unlit/Texture", Color.White, default, 5);
        host.Camera.Background = new Color(0, 1, 0);
        host.Camera.CullingMask = 0;
        using var hidden = host.Draw();
        Assert.Equal(new Color32(0, 255, 0), At(hidden, new Vector3(50, 50, 0)));
        host.Camera.Enabled = false;
        using var empty = host.Draw();
        Assert.Equal(new Color32(0, 0, 255), At(empty, new Vector3(50, 50, 0)));
    }

    [Fact]
    public void ASettledPictureAllocatesNothing()
    {
        using var host = new DrawnHost();
        AddLight();
        DrawnHost.AddSquare("Quarn/Floor", Color.White, default, 5);
        for (int i = 0; i < 10; i++)
            DrawnHost.AddSquare("Mobile/Diffuse", Top with { A = i < 5 ? 0.5f : 1 }, new Vector3(i - 5, 1, 0), 0.3f);
        new SceneObject("Pit").AddComponent<FloorOpening>();
        new SceneObject("Sprite").AddComponent<SpriteRenderer>().Transform.Position = new Vector3(0, 2, 0);
        var particles = new SceneObject("Effect").AddComponent<ParticleSystem>();
        particles.SceneObject.AddComponent<ParticleRenderer>();
        (particles.Loops, particles.Rate) = (true, 30);
        var canvas = SceneObject.Create<RectTransform>("Canvas").AddComponent<Canvas>();
        SceneObject.Create<RectTransform>("Panel", canvas.Transform).AddComponent<Image>();
        SceneObject.Create<RectTransform>("Text", canvas.Transform).AddComponent<Label>().Text = "at <b>rest</b>";
        // Warms up first, because buffers, text and resources made on first use would otherwise
        // count as garbage.
        for (int i = 0; i < 100; i++)
            host.Host.Step();
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (int i = 0; i < 50; i++)
                host.Host.Step();
        }));
    }

    [Fact]
    public void WhatIsNoLongerShownLeavesTheDriver()
    {
        using var host = new DrawnHost();
        host.Host.Step();
        // Taken after a first frame, so that what the host makes for itself is not counted below.
        int before = GpuResource.LiveCount;
        var shown = DrawnHost.AddSquare("Unlit/Texture", Color.White, default);
        shown.Material.MainTexture = new Texture(4, 4);
        host.Host.Step();
        int programs = 1;
        // The frame adds the shader's program, the mesh and the texture. Destroying the last two
        // takes away 2, while the program stays.
        Assert.Equal(before + programs + 2, GpuResource.LiveCount);

        EngineObject.Destroy(shown.Mesh);
        EngineObject.Destroy(shown.Material.MainTexture);
        host.Host.Step();
        Assert.Equal(before + programs, GpuResource.LiveCount);
    }

    /// <summary>
    /// Ambient 0.9 and light 0.2 together exceed 1, and the test of full light relies on a lit top
    /// reaching exactly its own colour. A shadow colour of 0.5 turns the white floor into 128.
    /// </summary>
    private static void AddLight()
    {
        RenderSettings.AmbientAbove = RenderSettings.AmbientBelow = new Color(0.9f, 0.9f, 0.9f);
        var light = new SceneObject("Light").AddComponent<Light>();
        light.Color = new Color(0.2f, 0.2f, 0.2f);
        light.ShadowColor = new Color(0.5f, 0.5f, 0.5f);
        // Falls at 45 degrees towards +X, so a shadow moves sideways by as much as its thing is
        // high.
        light.Transform.Forward = new Vector3(1, -1, 0);
    }

    /// <summary>
    /// Screen points count from below and bitmap rows from above, so the height is turned round: y
    /// = 80 of 100 is row 19.
    /// </summary>
    private static Color32 At(SKBitmap picture, Vector3 screen)
    {
        var pixel = picture.GetPixel((int)screen.X, picture.Height - 1 - (int)screen.Y);
        return new Color32(pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha);
    }
}
