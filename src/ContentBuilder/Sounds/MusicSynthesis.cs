/*
 * Mixes all tracks of a piece into one buffer that has the loop's final length. NotesOf turns a
 * track into timed notes with its repeats and echoes, Make synthesizes or reuses a stroke for
 * each, and AddAround mixes it in. The piece has to pass SoundRules first, as pitches and bar
 * counts are not checked here.
 */
namespace Quarn.ContentBuilder.Sounds;

/// <summary>Synthesizes a piece as a seamless loop of exactly its length: what still rings at the end wraps around to the beginning.</summary>
internal static class MusicSynthesis
{
    private const int Echoes = 2;
    private const float EchoStrength = 0.3f;

    // A player's hands: no two strokes are quite alike or quite on time.
    private const int Takes = 2;
    private const float Unevenness = 0.08f;
    private const float LatestSeconds = 0.006f;

    public static float[] Make(Piece piece, int rate)
    {
        // At tempo 120 and 32000 Hz a bar is 64000 samples. It stays a double, so that fractions
        // don't add up to a drift over many bars.
        double barSamples = Piece.BeatsInBar * 60.0 / piece.Tempo * rate;
        float[] loop = new float[(int)Math.Round(piece.Bars * barSamples)];
        foreach (var (index, track) in piece.Tracks.Index())
        {
            // Serves takes, noise, delay and gain in turn, so another order of draws, or a change
            // to the cache, changes the sound.
            var random = new RandomSource(index);
            var strokes = new Dictionary<(string Pitch, float Strength, int Take), float[]>();
            foreach (var note in NotesOf(track, piece.Bars))
            {
                var key = (note.Pitch, note.Strength, random.Next(Takes));
                if (!strokes.TryGetValue(key, out float[]? stroke))
                    strokes[key] = stroke = StrokeSynthesis.Make(track, Notation.Hertz(note.Pitch)!.Value, note.Strength, rate, random);
                // A note is up to 6 ms late, 192 samples at 32000 Hz, but never early, so start
                // can't be negative.
                int start = (int)(note.Bar * barSamples + random.Range(0, LatestSeconds) * rate);
                AddAround(stroke, 1 + random.Range(-Unevenness, Unevenness), loop, start);
            }
        }

        return loop;
    }

    private static IEnumerable<Note> NotesOf(Track track, int barsOfPiece)
    {
        var (notes, bars) = Notation.Read(track);
        // A track of 2 bars in a piece of 8 makes 4 rounds. An echo of 1 beat adds notes 0.25 and
        // 0.5 bars later, at 0.3 and 0.09 of the strength.
        return from round in Enumerable.Range(0, barsOfPiece / bars)
               from note in notes
               from echo in Enumerable.Range(0, track.Echo > 0 ? Echoes + 1 : 1)
               select note with
               {
                   Bar = round * bars + note.Bar + echo * track.Echo / Piece.BeatsInBar,
                   Strength = note.Strength * MathF.Pow(EchoStrength, echo),
               };
    }

    private static void AddAround(ReadOnlySpan<float> stroke, float gain, float[] loop, int start)
    {
        // With 10 samples left in the loop, a stroke of 25 puts 10 there and the other 15 at the
        // beginning.
        for (start %= loop.Length; !stroke.IsEmpty; start = 0)
            stroke = stroke[StrokeSynthesis.Add(stroke, gain, loop.AsSpan(start))..];
    }
}
