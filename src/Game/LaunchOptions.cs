using System.Globalization;

namespace Quarn.Game;

/// <summary>What the command line asks for.</summary>
internal sealed record LaunchOptions
{
    private const string SceneUsage = "\n  --scene NAME        starts with this scene";

    private const string CommonUsage = """
        Quarn

          --frames N          quits after N frames
          --screenshot FILE   saves the last frame as PNG
          --sound FILE        saves all that was heard as WAV
          --fail-on-errors    repeats all errors at the end, and exits with code 1 if there were any
          --headless          no window; steps of 1/60 s, as fast as they go
          --data FOLDER       saves and settings go there, not to the user's folder
          --input FILE        plays as this file says
          --size 1600x900     of the picture, or of the window where the screen has room for it
        """;

    public int? Frames { get; private init; }

    public string? Screenshot { get; private init; }

    public string? Sound { get; private init; }

    public bool FailsOnErrors { get; private init; }

    public bool IsHeadless { get; private init; }

    public string? DataFolder { get; private init; }

    public string? Input { get; private init; }

    public string? Scene { get; private init; }

    public (int Width, int Height) Size { get; private init; } = (720, 1280);

    public static string Usage(bool allowsScene) => allowsScene ? CommonUsage + SceneUsage : CommonUsage;

    /// <summary>None for a command line that makes no sense.</summary>
    public static LaunchOptions? Parse(IReadOnlyList<string> arguments, bool allowsScene)
    {
        var options = new LaunchOptions();
        for (int i = 0; i < arguments.Count; i++)
        {
            string flag = arguments[i];
            if (flag == "--fail-on-errors")
            {
                options = options with { FailsOnErrors = true };
                continue;
            }
            if (flag == "--headless")
            {
                options = options with { IsHeadless = true };
                continue;
            }

            if (++i == arguments.Count)
                return null;
            string value = arguments[i];
            switch (flag)
            {
                case "--frames" when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out int frames) && frames > 0:
                    options = options with { Frames = frames };
                    break;
                case "--screenshot":
                    options = options with { Screenshot = value };
                    break;
                case "--sound":
                    options = options with { Sound = value };
                    break;
                case "--data":
                    options = options with { DataFolder = value };
                    break;
                case "--input":
                    options = options with { Input = value };
                    break;
                case "--size" when ParseSize(value) is { } size:
                    options = options with { Size = size };
                    break;
                case "--scene" when allowsScene:
                    options = options with { Scene = value };
                    break;
                default:
                    return null;
            }
        }
        return options;
    }

    private static (int Width, int Height)? ParseSize(string text)
    {
        string[] sides = text.Split('x');
        return sides.Length == 2 && TryParseSide(sides[0], out int width) && TryParseSide(sides[1], out int height) ? (width, height) : null;
    }

    private static bool TryParseSide(string text, out int side) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out side) && side is >= 16 and <= 8192;
}
