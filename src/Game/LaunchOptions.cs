/*
 * Turns the command line into a record of settings, or into a message about the first argument
 * that is wrong. Parse goes through the arguments once, and each valid flag yields a changed copy
 * of the options so far; a flag given twice counts with its last value. A setting that was not
 * given stays null or false, which leaves the choice to the caller. Describe looks flags up in the
 * usage text, so that text takes part in the error messages.
 */
using System.Globalization;

namespace Quarn.Game;

/// <summary>What the command line asks for.</summary>
internal sealed record LaunchOptions
{
    private const string SceneUsage = "\n  --scene NAME        starts with this scene";

    /// <summary>
    /// Describe finds a flag here by two spaces before it and one after, so a new flag needs a line
    /// in this form.
    /// </summary>
    private const string CommonUsage = """
        Quarn

          --frames N          quits after N frames
          --screenshot FILE   saves the last frame as PNG
          --sound FILE        saves all that was heard as WAV
          --fail-on-errors    repeats all errors at the end, and exits with code 1 if there were any
          --headless          no window; steps of 1/60 s, as fast as they go
          --data FOLDER       saves and settings go there, not to the user's folder
          --input FILE        plays as this file says
          --seed N            the same N gives the same random numbers
          --size 1600x900     of the picture, or of the window where the screen has room for it
          --help              shows this text
        """;

    public int? Frames { get; private init; }

    public string? Screenshot { get; private init; }

    public string? Sound { get; private init; }

    public bool FailsOnErrors { get; private init; }

    public bool IsHeadless { get; private init; }

    public string? DataFolder { get; private init; }

    public string? Input { get; private init; }

    public int? Seed { get; private init; }

    public string? Scene { get; private init; }

    public (int Width, int Height)? Size { get; private init; }

    public static string Usage(bool allowsScene) => allowsScene ? CommonUsage + SceneUsage : CommonUsage;

    /// <summary>Parses the command line; returns null for an invalid one.</summary>
    /// <param name="mistake">Names the argument that is wrong.</param>
    public static LaunchOptions? Parse(IReadOnlyList<string> arguments, bool allowsScene, out string mistake)
    {
        mistake = "";
        var options = new LaunchOptions();
        for (int i = 0; i < arguments.Count; i++)
        {
            string flag = arguments[i];
            bool takesValue = flag is not ("--fail-on-errors" or "--headless");
            // Steps on to the value, if there is one. Another flag in its place, or the end of the
            // line, leaves the value empty, and the switch then refuses the flag.
            string value = takesValue && ++i < arguments.Count && !arguments[i].StartsWith("--", StringComparison.Ordinal) ? arguments[i] : "";
            // The order matters: the two flags without a value come before the test for an empty
            // one, and the others after it. A failed condition, as for "--frames 0", falls through
            // to the last case.
            var next = flag switch
            {
                "--fail-on-errors" => options with { FailsOnErrors = true },
                "--headless" => options with { IsHeadless = true },
                _ when value.Length == 0 => null,
                "--frames" when TryParseNumber(value, out int frames) && frames > 0 => options with { Frames = frames },
                "--screenshot" => options with { Screenshot = value },
                "--sound" => options with { Sound = value },
                "--data" => options with { DataFolder = value },
                "--input" => options with { Input = value },
                "--seed" when TryParseNumber(value, out int seed) => options with { Seed = seed },
                "--size" when ParseSize(value) is { } size => options with { Size = size },
                "--scene" when allowsScene => options with { Scene = value },
                _ => null,
            };
            if (next == null)
            {
                mistake = Describe(flag, value, allowsScene);
                return null;
            }

            options = next;
        }

        return options;
    }

    /// <summary>
    /// The test for the dashes is needed because the usage also holds plain words: "quits" stands
    /// there between spaces, yet is no flag. With allowsScene false, "--scene" is missing from the
    /// text and is reported as unknown.
    /// </summary>
    private static string Describe(string flag, string value, bool allowsScene) =>
        !Usage(allowsScene).Contains($"  {flag} ", StringComparison.Ordinal) || !flag.StartsWith("--", StringComparison.Ordinal) ? $"\"{flag}\" is not a flag of this game."
        : value.Length == 0 ? $"{flag} needs a value."
        : $"\"{value}\" is not a valid value for {flag}.";

    private static (int Width, int Height)? ParseSize(string text)
    {
        string[] sides = text.Split('x');
        // Takes just two numbers around a small x: "1600x900" passes, while "1600", "1600X900" and
        // "10x900" give null, the last because a side must be at least 16.
        return sides.Length == 2 && TryParseSide(sides[0], out int width) && TryParseSide(sides[1], out int height) ? (width, height) : null;
    }

    private static bool TryParseSide(string text, out int side) => TryParseNumber(text, out side) && side is >= 16 and <= 8192;

    /// <summary>
    /// Digits only: signs, spaces and separators fail, and so does a number too large for an int,
    /// such as 2147483648. A seed can therefore not be negative.
    /// </summary>
    private static bool TryParseNumber(string text, out int number) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);
}
