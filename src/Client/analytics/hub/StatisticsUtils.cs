using HttpNetwork;
using SharedModel;

namespace Statistics;

/// <summary>Helpers and constants shared by the hub, the sessions and the destinations.</summary>
internal static class StatisticsUtils
{
    /// <summary>The readable key of the store's proof of a purchase. Logs are uploaded, so its value must never appear in one.</summary>
    public const string ValidationTokenKey = "validation_token";

    /// <summary>The id that a tester has set, or else the device's own.</summary>
    public static string GetDeviceId(UserSharedModel user) =>
        string.IsNullOrWhiteSpace(user.OverridenDid) ? Device.UniqueId : user.OverridenDid;

    /// <summary>Returns the client's version, or null in a build without the resource "version".</summary>
    public static string? ReadClientVersion() =>
        Resources.LoadText("version") is { } version ? VersionUtil.GetThreePartsVersion(version) : null;

    /// <summary>Returns the address if it is safe to send to. For any other it returns an empty string, and logs that it was ignored.</summary>
    /// <param name="setting">The name of the address, for the log.</param>
    public static string SafeAddressOrEmpty(string? address, string setting)
    {
        if (HttpRequestUtils.IsSafeAddress(address))
            return address!;
        if (!string.IsNullOrEmpty(address))
            Log.Info("The address {0} is ignored: it is neither https nor on this machine", setting);
        return "";
    }
}
