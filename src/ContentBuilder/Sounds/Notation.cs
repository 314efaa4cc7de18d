using System.Text.RegularExpressions;

namespace Quarn.ContentBuilder.Sounds;

/// <param name="Bar">Its time from the track's start, in bars.</param>
/// <param name="Line">Its zero-based index in <see cref="Track.Notes"/>.</param>
internal readonly record struct Note(double Bar, string Pitch, float Strength, int Line);

/// <summary>Parses note names and the bars of a track.</summary>
internal static partial class Notation
{
    private const float Strong = 1.35f;
    private const float Weak = 0.5f;

    /// <summary>The frequency of a note, or null if the text is not a note name.</summary>
    public static float? Hertz(string pitch)
    {
        if (!NoteName().IsMatch(pitch))
            return null;
        int semitone = "C D EF G A B".IndexOf(pitch[0]) + pitch[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        return 440 * MathF.Pow(2, pitch[^1] - '4' + (semitone - 9) / 12f);
    }

    public static (List<Note> Notes, int Bars) Read(Track track)
    {
        var notes = new List<Note>();
        int bars = 0;
        foreach (var (line, text) in track.Notes.Index())
        {
            foreach (string bar in (text ?? "").Split('|'))
            {
                string[] words = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                foreach (var (place, word) in words.Index().Where(word => word.Item != "."))
                    notes.AddRange(Chord(word, bars + (double)place / words.Length, line));
                bars++;
            }
        }

        return (notes, bars);
    }

    private static IEnumerable<Note> Chord(string word, double bar, int line)
    {
        var (pitches, strength) = word switch
        {
            [.. var rest, '!'] => (rest, Strong),
            [.. var rest, '?'] => (rest, Weak),
            _ => (word, 1),
        };
        return pitches.Split('+').Select(pitch => new Note(bar, pitch, strength, line));
    }

    [GeneratedRegex(@"^[A-G][#b]?[1-7]\z")]
    private static partial Regex NoteName();
}
