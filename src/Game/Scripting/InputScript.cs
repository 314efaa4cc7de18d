/*
 * Plays a text file as a script, turning each line into a sequence of frames that Step advances
 * one at a time. Play splits a line into words and Parse picks the step for them; a line is parsed
 * only when the step before it has ended, so a mistake further down shows only when it is reached.
 * The field place follows the current line, so that Step can name it in an error.
 */
using System.Globalization;
using System.Numerics;

namespace Quarn.Game.Scripting;

/// <summary>A file of steps, one a line, that a <see cref="ScriptedPlayer"/> does in their order. docs/developing.md lists them.</summary>
internal sealed class InputScript
{
    private readonly ScriptedPlayer player;
    private readonly GuiSteps gui;
    private readonly Action<string> savePicture;
    private readonly IEnumerator<Frame> frames;
    private string place = "";

    /// <param name="savePicture">Saves the frame that has just ended.</param>
    public InputScript(string path, InputQueue input, Action<string> savePicture)
    {
        player = new ScriptedPlayer(input);
        gui = new GuiSteps(input);
        this.savePicture = savePicture;
        // Play is an iterator, so nothing is read here: the first Step opens the file, and a
        // missing one is caught there like a failing line.
        frames = Play(path).GetEnumerator();
    }

    /// <summary>True when the script saves the next frame. A headless run draws only the frames that are needed.</summary>
    public bool NeedsPicture { get; private set; }

    /// <summary>Advances the script; call it once between two frames. A line that fails logs an error and ends the game.</summary>
    public void Step()
    {
        try
        {
            // A step that takes no frame lets Play run on to the next line within this call. After
            // the last line or a failure the iterator is finished, and further calls do nothing.
            frames.MoveNext();
        }
        catch (Exception failure) when (
            failure is IOException or UnauthorizedAccessException or FormatException or ArgumentException or TimeoutException or InvalidOperationException)
        {
            EngineConsole.Error($"{place}: {failure.Message}");
            Application.Quit();
        }
    }

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    private static Vector2 Pair(string x, string y) => new(Number(x), Number(y));

    private static Tactic TacticOf(string word) => Enum.Parse<Tactic>(word, ignoreCase: true);

    /// <summary>
    /// No iterator: it judges the level as soon as Parse calls it, and success gives an empty step.
    /// </summary>
    private static IEnumerable<Frame> Expect(string result)
    {
        string actual = !Running.HasEnded ? "not over" : Running.IsWon ? "won" : "lost";
        return actual == result ? [] : throw new InvalidOperationException($"The level is {actual}, not {result}.");
    }

    private static IEnumerable<Frame> Quit()
    {
        Application.Quit();
        yield break;
    }

    private IEnumerable<Frame> Play(string path)
    {
        place = path;
        string[] lines = File.ReadAllLines(path);
        for (int i = 0; i < lines.Length; i++)
        {
            place = $"{path}({i + 1})";
            // "wait 2 # rest" gives "wait" and "2".
            string[] words = lines[i].Split('#')[0].Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);
            foreach (Frame frame in Parse(words))
                yield return frame;
        }
    }

    /// <summary>
    /// The number of words decides: "play hunter" lasts until the result opens, "play hunter 30" at
    /// most 30 seconds. Names of several words are joined again with single blanks.
    /// </summary>
    private IEnumerable<Frame> Parse(string[] words) => words switch
    {
        [] => [],
        ["wait", var seconds] => ScriptedPlayer.Wait(Number(seconds)),
        ["await", var seconds, _, ..] => ScriptedPlayer.WaitFor(string.Join(' ', words[2..]), Number(seconds)),
        ["click", _, ..] => player.Click(string.Join(' ', words[1..])),
        ["keys", var keys, var seconds] => player.Hold(Array.ConvertAll(keys.Split('+'), Enum.Parse<KeyCode>), Number(seconds)),
        ["stick", var x, var y, var seconds] => player.Tilt(Pair(x, y), Number(seconds)),
        ["drag", var x, var y, var toX, var toY, var seconds] => player.Drag(Pair(x, y), Pair(toX, toY), Number(seconds)),
        ["steer", var x, var z] => player.SteerTo(Pair(x, z)),
        ["swallow", var count] => player.Swallow((int)Number(count)),
        ["press", _, ..] => gui.Press(string.Join(' ', words[1..])),
        ["type", var field, ..] => gui.Type(field, string.Join(' ', words[2..])),
        ["play", var tactic] => player.Play(TacticOf(tactic)),
        ["play", var tactic, var seconds] => ScriptedPlayer.For(Number(seconds), player.Play(TacticOf(tactic))),
        ["expect", "won" or "lost"] => Expect(words[1]),
        ["picture", _, ..] => TakePicture(string.Join(' ', words[1..])),
        ["quit"] => Quit(),
        _ => throw new FormatException($"\"{string.Join(' ', words)}\" is not understood."),
    };

    private IEnumerable<Frame> TakePicture(string file)
    {
        // The flag must be up while the next frame is drawn; the Step after it resumes below and
        // saves that frame.
        NeedsPicture = true;
        yield return default;
        NeedsPicture = false;
        savePicture(file);
    }
}
