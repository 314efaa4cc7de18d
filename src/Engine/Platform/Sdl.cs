using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>A failed SDL call, with SDL's error text.</summary>
internal sealed class SdlException(string message) : Exception(message);

/// <summary>Turns SDL's results into exceptions that carry its error text, and its log into console lines.</summary>
internal static unsafe class Sdl
{
    public static void Check(SDLBool done, [CallerArgumentExpression(nameof(done))] string call = "")
    {
        if (!done)
            throw Failure(call);
    }

    public static T* Check<T>(T* created, [CallerArgumentExpression(nameof(created))] string call = "") where T : unmanaged =>
        created != null ? created : throw Failure(call);

    /// <summary>Initialises an SDL subsystem. Each start needs its <see cref="Stop"/>; SDL counts them.</summary>
    public static void Start(SDL_InitFlags subsystem)
    {
        SDL_SetLogOutputFunction(&WriteLogLine, 0);

        // The name in the system's volume mixer and window list, else "dotnet".
        SDL_SetAppMetadata(Application.ProductName, null, Application.ProductName);
        Check(SDL_InitSubSystem(subsystem));
    }

    public static void Stop(SDL_InitFlags subsystem) => SDL_QuitSubSystem(subsystem);

    private static SdlException Failure(string call) => new($"{call} failed: {SDL_GetError()}");

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void WriteLogLine(nint userdata, int category, SDL_LogPriority priority, byte* message)
    {
        string text = $"SDL: {Marshal.PtrToStringUTF8((nint)message)}";
        if (priority >= SDL_LogPriority.SDL_LOG_PRIORITY_ERROR)
            EngineConsole.Error(text);
        else if (priority >= SDL_LogPriority.SDL_LOG_PRIORITY_WARN)
            EngineConsole.Warn(text);
    }
}
