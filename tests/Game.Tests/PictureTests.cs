/*
 * Runs scenes in a headless host that draws. One test moves the pit and reads the pixels around
 * its rim from a screenshot; the other starts ten hosts in turn and checks that their meshes and
 * memory are given back.
 */
using System.Numerics;
using Quarn.Gallery;
using SkiaSharp;

namespace Quarn.Game.Tests;

/// <summary>What only the drawn pixels of the game's own scenes can tell.</summary>
public sealed class PictureTests
{
    [Fact]
    public void NeitherGroundNorDeepShowsAtTheRimOfAPitThatMoves()
    {
        using var host = Start("Awake");
        // No picture is taken before play begins, so these frames need no drawing.
        host.IsDrawing = false;
        host.StepUntilPlaying();
        host.ClickWhenStill("Play");
        host.Step(60);
        var pit = Scenes.FindFirst<PlayerQuarn>()!.Transform;
        var others = new List<Renderer>();
        Scenes.FindAll(others);
        // Leaves the pit and the floor visible, so that nothing else can cover the rim.
        foreach (var other in others.Where(other => !other.Transform.IsChildOf(pit) && other.SharedMaterials is not [{ Shader.Name: "Quarn/Floor" }]))
            other.Enabled = false;

        host.IsDrawing = true;
        host.Input.Stick(new Vector2(1, -1));
        for (int i = 0; i < 5; i++)
        {
            host.Step(4);
            AssertRimIsClean(host, pit.Position, pit.Find("Scaled")!.LocalScale.X);
        }
    }

    [Fact]
    public void TenHostsLeaveNothingBehind()
    {
        long afterFirst = 0;
        for (int i = 0; i < 10; i++)
        {
            var world = ShowGallery();
            long memory = GC.GetTotalMemory(forceFullCollection: true);
            Assert.False(world.IsAlive);
            // The first round sets the measure, including what is loaded once and stays. Later
            // rounds may exceed it by a million bytes.
            if (i == 0)
                afterFirst = memory;
            Assert.InRange(memory, 0, afterFirst + 1_000_000);
        }

        // A function of its own, so that no local of the loop keeps the mesh reachable during the
        // collection.
        static WeakReference ShowGallery()
        {
            using var host = Start(nameof(Gallery.GalleryLabels));
            host.Step(5);
            Assert.Empty(GameRun.Errors());
            return new WeakReference(Scenes.FindFirst<MeshRenderer>()!.Mesh);
        }
    }

    private static HeadlessHost Start(string scene) => new(GallerySetup.Options with { FirstScene = scene, Seed = 7, Draw = true });

    /// <summary>On the far side, from the rim into the first band, all is cream or gold: red at its fullest. The ground and the deep have less.</summary>
    private static void AssertRimIsClean(HeadlessHost host, Vector3 middle, float radius)
    {
        string file = Path.GetTempFileName();
        host.SaveScreenshot(file);
        using var picture = SKBitmap.Decode(file);
        File.Delete(file);
        for (int degrees = 20; degrees <= 160; degrees++)
        {
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(degrees));
            // For a radius of 2 this samples distances from 1.92 to just under 2.16.
            for (float share = 0.96f; share < 1.08f; share += 0.01f)
            {
                Vector3 seen = Camera.Main!.WorldToScreen(middle + new Vector3(cosine, 0, sine) * radius * share);
                // Screen heights count from the bottom, picture rows from the top: in a picture
                // 720 high, height 0 is row 719.
                Assert.Equal(byte.MaxValue, picture.GetPixel((int)seen.X, picture.Height - 1 - (int)seen.Y).Red);
            }
        }
    }
}
