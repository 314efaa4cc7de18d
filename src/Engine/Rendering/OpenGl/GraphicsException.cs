namespace Quarn.Engine;

/// <summary>
/// This machine cannot draw the game: it has no display or no OpenGL 3.3, or its driver refuses a shader or a framebuffer.
/// Trying again does not help, so it leaves the frame loop and the host. The message is written for the player.
/// </summary>
public sealed class GraphicsException(string message) : Exception(message)
{
    /// <summary>What a program that cannot draw exits with.</summary>
    public const int ExitCode = 3;

    internal static GraphicsException RefusedByDriver(string what, string driverLog) =>
        new($"The graphics driver \"{Graphics.DriverName}\" refuses {what}; {Application.ProductName} needs OpenGL 3.3.\n{driverLog.Trim()}");
}
