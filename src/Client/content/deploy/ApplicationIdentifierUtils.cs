using System.Globalization;

namespace ObrelEngine;

public static class ApplicationIdentifierUtils
{
    private const string DeviceIdKey = "UDID_LOCAL_KEY";

    private static string? uniqueDeviceIdentifier;

    /// <summary>The device id, generated once for each installation and kept in the local data.</summary>
    public static string UniqueDeviceIdentifier => uniqueDeviceIdentifier ??= FindOrMakeDeviceId();

    /// <summary>The name under which the version server knows this game.</summary>
    public static string GetIdentifier() => CompileConstants.STANDALONE ? CompileConstants.WIN_BUNDLE_IDENTIFIER : Application.Identifier;

    private static string FindOrMakeDeviceId()
    {
        if (LocalData.GetValueSafe(DeviceIdKey, "", silent: true) is { Length: > 0 } stored)
            return stored;
        var id = $"{Device.Model}_{Time.LocalNow.Ticks}".GetHashCode().ToString(CultureInfo.InvariantCulture);
        LocalData.SetValue(DeviceIdKey, id);
        return id;
    }

    [ResetsStatics]
    private static void ResetStatics() => uniqueDeviceIdentifier = null;
}
