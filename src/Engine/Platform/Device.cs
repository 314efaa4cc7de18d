using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The device that the game runs on: its id, model, operating system and platform services.</summary>
public static class Device
{
    private const string IdKey = "Device.UniqueId";

    /// <summary>A random id, kept in the preferences. For privacy, the machine's own id is not used.</summary>
    public static string UniqueId
    {
        get
        {
            string id = Preferences.GetString(IdKey);
            if (id.Length == 0)
            {
                id = Guid.NewGuid().ToString("N");
                Preferences.SetString(IdKey, id);
            }
            return id;
        }
    }

    public static string Model => $"Desktop {RuntimeInformation.OSArchitecture}";

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    /// <summary>A platform service. A host for a phone, or a test, puts its own in place of the desktop's.</summary>
    public static IPermissions Permissions { get; set; } = new DesktopPermissions();

    /// <inheritdoc cref="Permissions"/>
    public static IJavaBridge JavaBridge { get; set; } = new DesktopJavaBridge();

    [ResetsStatics]
    private static void ResetStatics() => (Permissions, JavaBridge) = (new DesktopPermissions(), new DesktopJavaBridge());
}
