using System.Runtime.InteropServices;

namespace Quarn.Engine;

public static class Device
{
    private const string IdKey = "Device.UniqueId";

    /// <summary>A random id, kept in the preferences: the machine's own one is nobody's business.</summary>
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
}
