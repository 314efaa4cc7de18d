using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>
/// The picture under construction. Whoever draws adds a step to <see cref="FrameStage.Draw"/> or <see cref="FrameStage.Gui"/>,
/// leaves at once when <see cref="IsDrawing"/> is false, and finds the frame bound and cleared.
/// </summary>
internal static class Graphics
{
    private static GraphicsDevice? device;

    /// <summary>False in frames that make no picture, and always in a headless host without one.</summary>
    public static bool IsDrawing { get; private set; }

    /// <summary>Whether there is a context, also between frames: textures and meshes may then be uploaded.</summary>
    public static bool IsAvailable => device != null;

    public static GL Gl => Device.Gl;

    /// <summary>In pixels; holds for the entire frame.</summary>
    public static int Width => Device.Frame.Width;

    public static int Height => Device.Frame.Height;

    /// <summary>The processor draws: save triangles, samples and passes.</summary>
    public static bool IsSoftware => Device.IsSoftware;

    /// <summary>Another object for each context. What was uploaded in an earlier one is gone and has to be uploaded again.</summary>
    public static object? Context => device;

    private static GraphicsDevice Device =>
        device ?? throw new InvalidOperationException("No host draws: set Draw in its options.");

    /// <summary>Binds the frame and its full viewport again, after drawing somewhere else.</summary>
    public static void BindFrame() => Device.Frame.Bind();

    internal static void Use(GraphicsDevice? current) => device = current;

    /// <summary>Starts a picture: the frame gets the size and is bound and cleared.</summary>
    internal static void Begin(int width, int height, Color background)
    {
        Device.Frame.Resize(width, height);
        Device.Frame.Bind();
        var gl = Device.Gl;
        gl.Disable(EnableCap.ScissorTest);
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.StencilMask(0xff);
        gl.ClearColor(background.R, background.G, background.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        IsDrawing = true;
    }

    /// <summary>Ends the picture, which then can be shown and saved.</summary>
    internal static void End()
    {
        IsDrawing = false;
        Device.Frame.Resolve();
    }
}
