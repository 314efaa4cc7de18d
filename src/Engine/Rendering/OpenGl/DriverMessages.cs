using System.Diagnostics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Turns the driver's debug output into console lines, each message once. Has to live as long as the context.</summary>
internal sealed unsafe class DriverMessages
{
    private readonly HashSet<(GLEnum Source, GLEnum Type, int Id)> reported = [];

    // A field, so that the garbage collector leaves the callback alone.
    private readonly DebugProc callback;

    public DriverMessages(GL gl)
    {
        callback = Receive;

        // Newer than 3.3, but nearly every driver has it.
        if (!SDL_GL_ExtensionSupported("GL_KHR_debug"u8))
            return;
        gl.Enable(EnableCap.DebugOutput);
        MakeSynchronous(gl);
        gl.DebugMessageCallback(callback, null);
    }

    /// <summary>Makes debug output synchronous, so that the stack trace names the faulty call. The driver can then no longer work on its own thread.</summary>
    [Conditional("DEBUG")]
    private static void MakeSynchronous(GL gl) => gl.Enable(EnableCap.DebugOutputSynchronous);

    // On any thread.
    private void Receive(GLEnum source, GLEnum type, int id, GLEnum severity, int length, nint message, nint userParam)
    {
        // ShaderProgram reports the compiler's log itself.
        if (type == GLEnum.DebugTypePerformance || source == GLEnum.DebugSourceShaderCompiler)
            return;
        bool isError = type is GLEnum.DebugTypeError or GLEnum.DebugTypeUndefinedBehavior;
        if (!isError && severity is not (GLEnum.DebugSeverityHigh or GLEnum.DebugSeverityMedium))
            return;
        lock (reported)
        {
            if (!reported.Add((source, type, id)))
                return;
        }

        string text = $"OpenGL: {Marshal.PtrToStringUTF8(message, length)}";
        if (isError)
            EngineConsole.Error(text);
        else
            EngineConsole.Warn(text);
    }
}
