/*
 * Hands an address to the operating system's own opener and reports whether that could be started;
 * a failed start becomes a warning and false.
 */
using System.ComponentModel;
using System.Diagnostics;

namespace Quarn.Engine;

/// <summary>Opens addresses in the default browser. The address is passed as one argument, never through a command line.</summary>
internal static class WebBrowser
{
    public static bool Open(string address)
    {
        ProcessStartInfo start;
        // An address is no executable, so Windows needs the shell to find the program registered
        // for it.
        if (OperatingSystem.IsWindows())
            start = new ProcessStartInfo(address) { UseShellExecute = true };
        else
            start = new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open") { ArgumentList = { address } };

        try
        {
#pragma warning disable RS0030 // Everybody else calls Application.OpenUrl, which lets web addresses through only.
            // Disposing releases only this process's hold on the opener; the browser stays open.
            using var opener = Process.Start(start);
#pragma warning restore RS0030
            return true;
        }
        catch (Win32Exception failure)
        {
            EngineConsole.Warn($"No browser opens {address}: {failure.Message}");
            return false;
        }
    }
}
