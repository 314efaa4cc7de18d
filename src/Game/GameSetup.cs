using System.Reflection;

namespace Quarn.Game;

/// <summary>What every host has to know to run this game.</summary>
internal static class GameSetup
{
    /// <summary>The window's size on a wide screen, where the command line names none.</summary>
    public static readonly (int Width, int Height) WideSize = (1600, 900);

    /// <summary>
    /// The folder of the built content. A published game looks only beside itself; any other build has the content builder's output path compiled in.
    /// </summary>
    public static string ContentFolder =>
        typeof(GameSetup).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().SingleOrDefault(entry => entry.Key == "ContentFolder")?.Value
        ?? Path.Combine(AppContext.BaseDirectory, "content");

    public static HostOptions Options => new()
    {
        GameAssemblies = [typeof(Context).Assembly, typeof(GameSetup).Assembly],
        ContentFolder = ContentFolder,
        FirstScene = "Awake",
        Icon = "WindowIcon",

        // The smallest texts are then about 11 pixels high.
        MinimumSize = (360, 640),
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
