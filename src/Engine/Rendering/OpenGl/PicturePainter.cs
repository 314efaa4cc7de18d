/*
 * Turns the running cameras and the interface canvases into one picture. PaintFrame keeps a single
 * painter in a static field and builds a new one when there is none or its quad painter is no
 * longer usable. The painter makes the shader cache first, because the quad and world painters
 * both draw with its programs. Paint takes one warm-up step, then the cameras in their order, and
 * the canvases last, so that the interface covers the world.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>Draws the frame: cameras in their order, then the screen canvases. Holds everything that lives as long as the context.</summary>
internal sealed class PicturePainter : IDisposable
{
    private static readonly Comparison<Camera> CameraOrder = static (a, b) => a.Order.CompareTo(b.Order);
    private static PicturePainter? current;

    private readonly ShaderPrograms programs = new();
    private readonly QuadPainter quads;
    private readonly WorldPainter world;
    private readonly ShaderWarmUp? warmUp;
    private readonly List<Camera> cameras = [];
    private readonly List<QuadList> canvases = [];

    private PicturePainter()
    {
        quads = new QuadPainter(programs);
        world = new WorldPainter(programs, quads);
        warmUp = Graphics.IsVisible ? new ShaderWarmUp(world) : null;
    }

    /// <summary>Renders the frame; called in the Draw stage.</summary>
    public static void PaintFrame()
    {
        if (!Graphics.IsDrawing)
            return;
        GpuResource.ReleaseForgotten();
        if (current is not { quads.IsUsable: true })
            current = new PicturePainter();
        current.Paint();
    }

    public void Dispose()
    {
        warmUp?.Dispose();
        world.Dispose();
        quads.Dispose();
        programs.Dispose();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        current?.Dispose();
        current = null;
    }

    private void Paint()
    {
        warmUp?.Step();
        cameras.Clear();
        foreach (var camera in ComponentList<Camera>.Running)
            cameras.Add(camera);
        // The sort is stable, so cameras with equal Order keep the sequence of the component list.
        cameras.StableSort(CameraOrder);
        // With no camera the world painter never runs, so the background is cleared here.
        if (cameras.Count == 0)
            Graphics.Clear(EngineSession.Current?.Options.Background ?? default);
        for (int i = 0; i < cameras.Count; i++)
            world.Paint(cameras[i], isFirst: i == 0);

        InterfaceDrawing.Collect(canvases);
        foreach (var canvas in canvases)
            quads.Add(canvas);
        var gl = Graphics.Gl;
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        // The source factor is One, so colours have to arrive already multiplied by their alpha.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        quads.Flush(Matrix4x4.CreateOrthographicOffCenterLeftHanded(0, Graphics.Width, 0, Graphics.Height, -1, 1), 1);
    }
}
