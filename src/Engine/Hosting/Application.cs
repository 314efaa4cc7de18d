using System.Globalization;

namespace Quarn.Engine;

public static class Application
{
    public static bool IsPlaying => throw new NotImplementedException();

    /// <summary>A cached value that the system's change event refreshes: cheap enough for every frame.</summary>
    public static bool IsNetworkReachable => throw new NotImplementedException();

    public static int TargetFrameRate { get; set; } = 60;

    public static string ProductName => throw new NotImplementedException();

    public static string Identifier => throw new NotImplementedException();

    public static string PersistentDataPath => throw new NotImplementedException();

    /// <summary>Always writable: caches, settings and logs lie here.</summary>
    public static string DataPath => throw new NotImplementedException();

    public static string StreamingAssetsPath => throw new NotImplementedException();

    public static SystemLanguage Language => throw new NotImplementedException();

    /// <summary>The player's own culture, for what players read; everything else uses the invariant one.</summary>
    public static CultureInfo DeviceCulture => throw new NotImplementedException();

    /// <summary>Opens absolute http and https addresses; anything else answers false.</summary>
    public static bool OpenUrl(string address) => throw new NotImplementedException();

    public static void Quit(int exitCode = 0) => throw new NotImplementedException();
}
