using System.Reflection;

namespace Quarn.Game;

/// <summary>What every host has to know to run this game.</summary>
internal static class GameSetup
{
    /// <summary>A shipped game has its content beside it; while we develop, the build has written down where it lies.</summary>
    public static string ContentFolder
    {
        get
        {
            string beside = Path.Combine(AppContext.BaseDirectory, "content");
            if (Directory.Exists(beside))
                return beside;
            return typeof(GameSetup).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentFolder").Value!;
        }
    }

    public static HostOptions Options => new()
    {
        GameAssemblies = [typeof(Context).Assembly, typeof(GameSetup).Assembly],
        ContentFolder = ContentFolder,
        FirstScene = "Awake",
        Layers = new Dictionary<int, string>
        {
            [0] = "Default",
            [5] = "UI",
            [8] = "LocationObject",
            [9] = "HPBar",
            [12] = "InteractiveObject",
            [13] = "Money",
        },

        // The deep below the levels.
        Background = new Color(0x1B / 255f, 0x14 / 255f, 0x36 / 255f),
    };
}
