/*
 * Gives the picture tests a small drawing host and a way to read what it drew. The constructor
 * sets up the camera, AddSquare fills the scene, and Draw runs a frame and hands back its pixels.
 * Dispose fails the test if errors or exceptions were logged, so each test that uses this host
 * checks the log as well.
 */
using System.Numerics;
using SkiaSharp;

namespace Quarn.Engine.Tests.Rendering;

/// <summary>A headless host that draws, with a camera 10 above the floor that looks straight down. One unit measures 10 pixels there.</summary>
internal sealed class DrawnHost : IDisposable
{
    public const int Side = 100;

    private readonly HeadlessHost host = new(new HostOptions
    {
        GameAssemblies = [typeof(DrawnHost).Assembly],
        Draw = true,
        Width = Side,
        Height = Side,
        Background = new Color(0, 0, 1),
    });

    public DrawnHost()
    {
        Camera = new SceneObject("Camera").AddComponent<Camera>();
        Camera.IsMain = true;
        Camera.Transform.Position = new Vector3(0, 10, 0);
        Camera.Transform.EulerAngles = new Vector3(90, 0, 0);
        // Half the picture's height is 10 * 0.5 = 5 units at the floor, so 10 units fill the 100
        // pixels.
        Camera.FieldOfView = 2 * 180 / MathF.PI * MathF.Atan(0.5f);
        Camera.FarClip = 50;
    }

    public Camera Camera { get; }

    public HeadlessHost Host => host;

    /// <summary>A level square, two units wide.</summary>
    public static MeshRenderer AddSquare(string shader, Color color, Vector3 position, float scale = 1)
    {
        var mesh = new Mesh();
        // Both triangles run clockwise when seen from above, the side the camera looks at.
        mesh.Set([new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)], [0, 1, 2, 0, 2, 3]);
        var shown = new SceneObject("Square").AddComponent<MeshRenderer>();
        shown.Mesh = mesh;
        shown.SharedMaterials = [new Material(Shader.Find(shader)!) { Color = color }];
        shown.Transform.Position = position;
        shown.Transform.LocalScale = new Vector3(scale);
        return shown;
    }

    /// <summary>Runs a frame and answers its picture.</summary>
    public SKBitmap Draw()
    {
        host.Step();
        // The picture takes the way through a file, which can go once it is decoded. The caller
        // owns the bitmap and disposes it.
        string file = Path.GetTempFileName();
        host.SaveScreenshot(file);
        var picture = SKBitmap.Decode(file);
        File.Delete(file);
        return picture;
    }

    public void Dispose()
    {
        // Collected before the host goes, but asserted after, so that a failure does not leave the
        // host running.
        var faults = EngineConsole.RecentLines().Where(line => line.Kind is LogKind.Error or LogKind.Exception).ToArray();
        host.Dispose();
        Assert.Empty(faults);
    }
}
