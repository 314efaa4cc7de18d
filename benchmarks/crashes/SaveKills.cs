/*
 * Saves numbered texts one after another until it is killed, and tells each number once its save
 * has completed. A start reads the number at the front of the stored text, builds that text anew
 * and compares the whole, so that a damaged one is told as Damaged.
 */
using System.Globalization;

namespace Quarn.Benchmarks.Crashes;

/// <summary>Kills the engine's storage while it writes long texts without pause.</summary>
internal static class SaveKills
{
    private const string Identifier = SaveSystem.SaveSystemController.IDENTIFIER;
    private const int TextLength = 100_000;

    public static int Run(string[] arguments) => KillLoop.Run("save-kills", arguments, WriteUntilKilled);

    private static void WriteUntilKilled(string folder)
    {
        DataFolder.Path = folder;
        string text = new SaveFile(Path.Combine(folder, "saves"), Identifier).Read() ?? TextOf(0);
        // A failed parse leaves 0, and the comparison with TextOf(0) then fails too.
        int.TryParse(text.Split(' ')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int number);
        KillLoop.Tell(text == TextOf(number) ? number : KillLoop.Damaged);
        while (true)
        {
            var saved = SaveStorage.Save(Identifier, TextOf(++number));
            while (!saved.IsCompleted)
                Background.Deliver();
            saved.GetAwaiter().GetResult();
            KillLoop.Tell(number);
        }
    }

    /// <summary>
    /// The number stands at both ends, with a letter repeated between: 27 gives "27 bbb" and so on,
    /// as 27 % 26 is 1, then 27 right-aligned in the last ten places.
    /// </summary>
    private static string TextOf(int number) => $"{number} ".PadRight(TextLength - 10, (char)('a' + number % 26)) + $"{number,10}";
}
