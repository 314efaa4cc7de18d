using Silk.NET.OpenGL;

namespace Quarn.Engine;

/// <summary>
/// The frame that is being rendered. Code that draws adds a step to <see cref="FrameStage.Draw"/> or <see cref="FrameStage.Gui"/>, returns at once
/// when <see cref="IsDrawing"/> is false, and finds the framebuffer bound and cleared.
/// </summary>
internal static class Graphics
{
    private static GraphicsDevice? device;

    /// <summary>False in frames that make no picture, and always in a headless host without one.</summary>
    public static bool IsDrawing { get; private set; }

    /// <summary>Whether the host wants the next frame rendered.</summary>
    internal static bool IsWanted { get; set; }

    /// <summary>Whether there is a context, also between frames: textures and meshes may then be uploaded.</summary>
    public static bool IsAvailable => device != null;

    public static GL Gl => Device.Gl;

    /// <summary>In pixels; holds for the entire frame.</summary>
    public static int Width => Device.Frame.Width;

    public static int Height => Device.Frame.Height;

    public static int Samples => Device.Frame.Samples;

    public static string DriverName => Device.DriverName;

    /// <inheritdoc cref="GraphicsDevice.IsVisible"/>
    public static bool IsVisible => Device.IsVisible;

    /// <summary>True when a visible window is rendered in software. Shadows then get a smaller map and one sample.</summary>
    public static bool IsSoftwareRendered => Device.IsSoftwareRendered;

    /// <summary>A token that identifies the current OpenGL context. What was uploaded in an earlier one is gone and has to be uploaded again.</summary>
    public static object? Context => device;

    private static GraphicsDevice Device =>
        device ?? throw new InvalidOperationException("No host draws: set Draw in its options.");

    /// <summary>Binds the frame and its full viewport again, after drawing somewhere else.</summary>
    public static void BindFrame() => Device.Frame.Bind();

    internal static void Use(GraphicsDevice? current) => device = current;

    /// <summary>The first step of drawing: the frame gets the screen's size and is bound. Whoever knows its background clears it.</summary>
    internal static void Begin()
    {
        if (!IsWanted || device == null)
            return;
        var gl = device.Gl;
        device.Frame.Resize(Screen.Width, Screen.Height);
        device.Frame.Bind();
        gl.Disable(EnableCap.ScissorTest);
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.StencilMask(0xff);
        IsDrawing = true;
    }

    public static void Clear(Color background)
    {
        Gl.ClearColor(background.R, background.G, background.B, 1);
        Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>Ends the picture, if one was begun: now it can be shown and saved.</summary>
    internal static void End()
    {
        if (!IsDrawing)
            return;
        IsDrawing = false;
        Device.Frame.Resolve();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        device = null;
        IsDrawing = false;
        IsWanted = false;
    }
}
