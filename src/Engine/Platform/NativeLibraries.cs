using System.Reflection;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The native libraries that ship with the engine.</summary>
public static class NativeLibraries
{
    private static readonly (string Name, Assembly Binding)[] Required =
    [
        ("SDL3", typeof(SDL.SDL3).Assembly),
        ("libSkiaSharp", typeof(SkiaSharp.SKBitmap).Assembly),
    ];

    /// <summary>On Windows this one alone needs the Visual C++ runtime, which a player may lack.</summary>
    private static readonly (string Name, Assembly Binding) DeveloperGui = ("cimgui", typeof(ImGuiNET.ImGui).Assembly);

    internal static bool HasSdl => Loads(Required[0]);

    /// <summary>The name of the first library that cannot be loaded; null when all can.</summary>
    public static string? FindMissing(bool withDeveloperGui) => Array.Find(withDeveloperGui ? [.. Required, DeveloperGui] : Required, library => !Loads(library)).Name;

    private static bool Loads((string Name, Assembly Binding) library) => NativeLibrary.TryLoad(library.Name, library.Binding, null, out _);
}
