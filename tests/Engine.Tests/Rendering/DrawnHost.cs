using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

/// <summary>A headless host that draws, with a camera 10 above the floor that looks straight down, north up.</summary>
internal sealed class DrawnHost : IDisposable
{
    public const int Side = 100;

    private readonly HeadlessHost host = TestHost.Start();
    private readonly GraphicsDevice device = GraphicsDevice.Offscreen(Side, Side);

    public DrawnHost()
    {
        Camera = new SceneObject("Camera").AddComponent<Camera>();
        Camera.IsMain = true;
        Camera.Transform.Position = new Vector3(0, 10, 0);
        Camera.Transform.EulerAngles = new Vector3(90, 0, 0);
        Camera.FieldOfView = 2 * 180 / MathF.PI * MathF.Atan(0.5f);
        Camera.FarClip = 50;
    }

    public Camera Camera { get; }

    /// <summary>Runs a frame and answers its picture.</summary>
    public SKBitmap Draw()
    {
        Graphics.Begin(Side, Side, Color.Black);
        host.Step();
        Graphics.End();
        string file = Path.GetTempFileName();
        device.Frame.SavePng(file);
        var picture = SKBitmap.Decode(file);
        File.Delete(file);
        return picture;
    }

    public void Dispose()
    {
        host.Dispose();
        device.Dispose();
    }
}
