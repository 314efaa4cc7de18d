using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using ImGuiNET;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Copies and pastes through the system where there is a window, else within the game.</summary>
internal static unsafe class GuiClipboard
{
    private static string copied = "";
    private static nint handedOut;

    public static void Connect(ImGuiIOPtr io)
    {
        io.SetClipboardTextFn = (nint)(delegate* unmanaged[Cdecl]<void*, byte*, void>)&Copy;
        io.GetClipboardTextFn = (nint)(delegate* unmanaged[Cdecl]<void*, byte*>)&Paste;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Copy(void* _, byte* text)
    {
        copied = Marshal.PtrToStringUTF8((nint)text) ?? "";
        SDL_SetClipboardText(copied);
    }

    /// <summary>ImGui's paste callback. ImGui reads the text at once and does not free it.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static byte* Paste(void* _)
    {
        Marshal.FreeCoTaskMem(handedOut);
        handedOut = Marshal.StringToCoTaskMemUTF8(SDL_HasClipboardText() ? SDL_GetClipboardText() : copied);
        return (byte*)handedOut;
    }

    [ResetsStatics]
    private static void Reset()
    {
        Marshal.FreeCoTaskMem(handedOut);
        (copied, handedOut) = ("", 0);
    }
}
