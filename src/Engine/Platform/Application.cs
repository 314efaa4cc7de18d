using System.Globalization;
using System.Net.NetworkInformation;

namespace Quarn.Engine;

/// <summary>The running application: its name, folders, language and network state, and quitting.</summary>
public static class Application
{
    private const int UsualFrameRate = 60;

    private static ApplicationSetting? setting;
    private static CultureInfo? cultureBefore;
    private static volatile bool networkIsReachable;

    /// <summary>False once the game quits, and while no host lives.</summary>
    public static bool IsPlaying => setting != null && ExitCode == null;

    /// <summary>Whether a network is available. Cached and refreshed by the system's change event: cheap enough for every frame.</summary>
    public static bool IsNetworkReachable
    {
        get => networkIsReachable;
        internal set => networkIsReachable = value;
    }

    public static int TargetFrameRate { get; set; } = UsualFrameRate;

    public static string ProductName => "Quarn";

    public static string Identifier => "com.quarn.game";

    public static string PersistentDataPath => Setting.DataFolder;

    /// <summary>The folder for caches, settings and logs: among the player's own files, never in the installation.</summary>
    public static string DataPath { get; private set; } = "";

    /// <summary>The folder of read-only content.</summary>
    public static string StreamingAssetsPath => Setting.StreamingAssetsFolder;

    public static SystemLanguage Language => SystemLanguages.Of(DeviceCulture);

    /// <summary>The player's own culture, for what players read. While a host lives, everything else uses the invariant one.</summary>
    public static CultureInfo DeviceCulture => setting?.DeviceCulture ?? CultureInfo.CurrentCulture;

    /// <summary>Set by the first call of <see cref="Quit"/>.</summary>
    internal static int? ExitCode { get; private set; }

    internal static bool IsMinimised { get; private set; }

    private static ApplicationSetting Setting => setting ?? throw new InvalidOperationException("The application needs a running host.");

    /// <summary>Opens an absolute http or https address in the browser; returns false for anything else.</summary>
    public static bool OpenUrl(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps)
        && Setting.OpenAddress(uri.AbsoluteUri);

    /// <summary>Ends the game after this frame. Only the first call counts.</summary>
    public static void Quit(int exitCode = 0) => ExitCode ??= exitCode;

    internal static void Start(ApplicationSetting given)
    {
        setting = given;
        DataPath = Path.Combine(given.DataFolder, "data");
        try
        {
            Directory.CreateDirectory(DataPath);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // A full disk is no reason not to play. Whoever writes there learns of it.
            EngineConsole.Warn($"Nothing can be kept in {DataPath}: {failure.Message}");
        }

        // Keys and files are built from numbers everywhere: they must not depend on who plays.
        cultureBefore = CultureInfo.CurrentCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
    }

    internal static void FollowNetwork()
    {
        networkIsReachable = NetworkInterface.GetIsNetworkAvailable();
        NetworkChange.NetworkAvailabilityChanged += OnNetworkChanged;
    }

    internal static void Focus(bool focused)
    {
        Callbacks.Focus(focused);
        if (!focused)
            Background.Start(Preferences.Save);
    }

    internal static void Minimise(bool minimised)
    {
        if (IsMinimised == minimised)
            return;
        IsMinimised = minimised;
        Callbacks.Pause(minimised);
    }

    private static void OnNetworkChanged(object? sender, NetworkAvailabilityEventArgs change) => networkIsReachable = change.IsAvailable;

    [ResetsStatics]
    private static void ResetStatics()
    {
        NetworkChange.NetworkAvailabilityChanged -= OnNetworkChanged;
        networkIsReachable = false;
        if (cultureBefore != null)
        {
            CultureInfo.DefaultThreadCurrentCulture = null;
            CultureInfo.CurrentCulture = cultureBefore;
            cultureBefore = null;
        }
        setting = null;
        DataPath = "";
        TargetFrameRate = UsualFrameRate;
        ExitCode = null;
        IsMinimised = false;
    }
}

/// <summary>What a host knows of the device and the player's folders.</summary>
/// <param name="OpenAddress">Gets a normalised web address.</param>
internal sealed record ApplicationSetting(string DataFolder, string StreamingAssetsFolder, CultureInfo DeviceCulture, Func<string, bool> OpenAddress);
