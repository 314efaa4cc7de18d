using System.Globalization;
using ObrelEngine.Utils;

/// <summary>
/// Parses and compares versions "x.y.z", and names the deploy files of a version. Packed into one number a version is x × 10000000 + y ×
/// 10000 + z. An invalid version is reported and counts as older than everything.
/// </summary>
public static class VersionUtil
{
    public const int MainScale = 10000000;
    public const int MajorScale = 10000;
    public const int MinorScale = 1;

    public const int BundleMainScale = 10000000;
    public const int BundleMajorScale = 100000;
    public const int BundleMinorScale = 1000;

    private const int Unreadable = -1;
    private const string UnknownVersion = "1.1.1";

    public static string DeployDirectory => CompileConstants.CONTENT_TYPE.ToLowerInvariant() + "/deploy";

    public static int StringToInt(string? version) =>
        !string.IsNullOrEmpty(version) && Parse(version, 3) is [var main, var major, var minor, ..]
            ? main * MainScale + major * MajorScale + minor * MinorScale
            : Unreadable;

    public static string IntToString(int value) =>
        $"{value / MainScale}.{value % MainScale / MajorScale}.{value % MainScale % MajorScale}";

    /// <summary>Tells whether <paramref name="current"/> is at least as new as <paramref name="other"/>.</summary>
    public static bool IsCurrentNew(string? current, string? other)
    {
        if (string.IsNullOrEmpty(other))
            return true;

        // Part by part: the packed numbers overlap from y = 1000 and z = 10000 on.
        return !string.IsNullOrEmpty(current) && Parts(current).CompareTo(Parts(other)) >= 0;
    }

    /// <summary>The newer of two versions.</summary>
    public static string? PickNew(string? current, string? other) => IsCurrentNew(current, other) ? current : other;

    [DebugMethod]
    public static void PickNewTest(string a, string b) => Log.Info(PickNew(a, b));

    /// <summary>Adds to the packed number, so that 1.2.9999 is followed by 1.3.0.</summary>
    public static string Up(string? versionString, int scale) => IntToString(StringToInt(versionString) + scale);

    public static string UpMinor(string? versionString) => Up(versionString, MinorScale);

    public static string UpMajor(string? versionString) => Up(versionString, MajorScale);

    /// <summary>Replaces the part that <paramref name="scale"/> names; <paramref name="value"/> is the new part times the scale.</summary>
    public static string Set(string? versionString, int scale, int value)
    {
        int packed = StringToInt(versionString);
        int minor = packed % MajorScale;
        int major = packed % MainScale - minor;
        int main = packed - major - minor;
        return IntToString(scale switch
        {
            MainScale => value + major + minor,
            MajorScale => main + value + minor,
            MinorScale => main + major + value,
            _ => packed,
        });
    }

    /// <summary>The version code of a build for the stores, from three or four parts.</summary>
    [DebugMethod]
    public static int StringToBundleCode(string version) => Parse(version, 4) is [var main, var major, var minor, .. var rest]
        ? main * BundleMainScale + major * BundleMajorScale + minor * BundleMinorScale + rest.FirstOrDefault()
        : Unreadable;

    /// <summary>Joins the first two of four parts: 1.2.3.4 is shown as 12.3.4.</summary>
    public static string GetThreePartsVersion(string? version)
    {
        if (version == null)
        {
            Report(version, new ArgumentNullException(nameof(version)));
            return UnknownVersion;
        }

        return version.Trim().Split('.') is [var first, var second, var third, var fourth, ..]
            ? $"{first}{second}.{third}.{fourth}"
            : UnknownVersion;
    }

    /// <summary>The path of a deploy file, relative to any host and to the package.</summary>
    /// <param name="lang">Empty for the content tables.</param>
    /// <param name="type">Without one the file is that of this build's bundles.</param>
    public static string GetSettingsUrl(string? version, string? lang, string? type = null)
    {
        string extension = CompileConstants.DEPLOY_PROTOBUFF ? "pb" : "amf3";
        return $"{DeployDirectory}/{version}/deploy_{version}_{lang}{type ?? "_" + CompileConstants.BUNDLE_TYPE}.{extension}";
    }

    private static (int, int, int) Parts(string version) =>
        Parse(version, 3) is [var main, var major, var minor] ? (main, major, minor) : (Unreadable, Unreadable, Unreadable);

    /// <summary>Parses three parts, or up to as many as wanted. Reports a failure and returns null.</summary>
    private static int[]? Parse(string? version, int wanted)
    {
        try
        {
            string[] parts = (version ?? "").Split('.');
            if (parts.Length < 3)
                throw new FormatException("A version has three parts.");

            return [.. parts.Take(wanted).Select(part => int.Parse(part, NumberStyles.None, CultureInfo.InvariantCulture))];
        }
        catch (Exception failure) when (failure is FormatException or OverflowException)
        {
            Report(version, failure);
            return null;
        }
    }

    private static void Report(string? version, Exception failure)
    {
        if (Application.IsPlaying)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, data: $"Unable to parse version {version}", exc: failure);
            return;
        }

        Log.Error("Unable to parse version {0}", version);
        Log.Exception(failure);
    }
}
