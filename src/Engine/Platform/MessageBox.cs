using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>The system's own message box, for errors that keep the game from running. Needs no host.</summary>
public static class MessageBox
{
    /// <summary>Shows an error and blocks until the player closes it. Does nothing where there is no display, or no SDL.</summary>
    public static unsafe void ShowError(string text)
    {
        if (NativeLibraries.HasSdl)
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Application.ProductName, text, null);
    }
}
