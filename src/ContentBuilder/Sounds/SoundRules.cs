/*
 * Checks a description against the limits that synthesis relies on, and reports each problem to
 * the DescriptionCheck with the path of the member at fault. CanBePlayed goes through the strokes,
 * then the music, without stopping at the first problem, and answers with the check's overall
 * state. SoundBundles.Play synthesizes only if that is true, so the code behind it can use
 * pitches, bar counts and decay times unchecked.
 */
using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>Validates a sound's description before it is synthesized.</summary>
internal static class SoundRules
{
    private const float LatestStrokeSeconds = 5;
    private const int MostBars = 128;

    public static bool CanBePlayed(SoundSource sound, DescriptionCheck file)
    {
        // True if just one is there: strokes alone give true == true, music alone false == false.
        // An empty array counts as no strokes.
        file.Need(sound.Strokes is { Length: > 0 } == (sound.Music == null), "A sound has either strokes or music. Give it one of the two.");
        foreach (var (index, stroke) in (sound.Strokes ?? []).Index())
        {
            CheckInstrument(stroke, file, "strokes", index);
            CheckPitch(stroke, stroke.Pitch, file, "strokes", index, "pitch");
            NeedWithin(stroke.At, 0, LatestStrokeSeconds, file, "strokes", index, "at");
        }

        if (sound.Music is { } piece)
            CheckPiece(piece, file);
        return file.IsSound;
    }

    private static void CheckPiece(Piece piece, DescriptionCheck file)
    {
        NeedWithin(piece.Tempo, 40, 240, file, "music", "tempo");
        NeedWithin(piece.Bars, 1, MostBars, file, "music", "bars");
        file.Need(piece.Tracks.Length > 0, "tracks is empty, so nobody would hear the piece. Add one.", "music", "tracks");
        foreach (var (index, track) in piece.Tracks.Index())
        {
            object[] path = ["music", "tracks", index];
            CheckInstrument(track, file, path);
            NeedWithin(track.Echo, 0, Piece.BeatsInBar, file, [.. path, "echo"]);

            // Read splits the text but doesn't judge note names, so a wrong one arrives here as a
            // pitch and is reported below.
            var (notes, bars) = Notation.Read(track);
            file.Need(notes.Count > 0, "notes holds no note. Write some, or take the track out.", [.. path, "notes"]);
            // The first test avoids a remainder by zero when there are no lines. A track of 3 bars
            // in a piece of 8 fails: synthesis would round down to 2 rounds and leave the last 2
            // bars without notes.
            file.Need(bars == 0 || piece.Bars % bars == 0,
                $"notes has {bars} bars, which don't fill the piece's {piece.Bars} evenly. Look for a missing or a spare \"|\".", [.. path, "notes"]);
            // A wrong note is reported once for each line that holds it, however often it is
            // repeated there.
            foreach (var note in notes.DistinctBy(note => (note.Pitch, note.Line)))
                CheckPitch(track, note.Pitch, file, [.. path, "notes", note.Line]);
        }
    }

    private static void CheckInstrument(Instrument instrument, DescriptionCheck file, params ReadOnlySpan<object> path)
    {
        // Decay, like Glide below, has to stay above 0 because synthesis divides by it.
        NeedWithin(instrument.Decay, 0.01f, 0.5f, file, [.. path, "decay"]);
        NeedWithin(instrument.Level, 0.01f, 10, file, [.. path, "level"]);
        NeedWithin(instrument.Hardness, 0, 1, file, [.. path, "hardness"]);
        NeedWithin(instrument.Noise, 0, 4, file, [.. path, "noise"]);
        NeedWithin(instrument.Fall, 0, 36, file, [.. path, "fall"]);
        NeedWithin(instrument.Glide, 0.001f, 0.5f, file, [.. path, "glide"]);
    }

    /// <summary>
    /// A text that is no note is an error, since synthesis uses the result of Hertz without a null
    /// check. A hollow that is too high or low only gets advice. Its limits lie just outside A1, 55
    /// Hz, and A2, 110 Hz, so that rounding can't exclude these two.
    /// </summary>
    private static void CheckPitch(Instrument instrument, string pitch, DescriptionCheck file, params ReadOnlySpan<object> path)
    {
        if (Notation.Hertz(pitch) is not { } hertz)
            file.Error($"\"{pitch}\" is no note. Write a letter from A to G, perhaps # or b, and an octave from 1 to 7, as in \"D5\".", path);
        else if (instrument.Body == Body.Hollow && hertz is < 54.9f or > 110.1f)
            file.Advise($"The hollow ends at {pitch}, should be from A1 to A2. Move it by an octave.", path);
    }

    /// <param name="path">Ends in the member's name.</param>
    private static void NeedWithin(float value, float least, float most, DescriptionCheck file, params ReadOnlySpan<object> path) =>
        file.Need(value >= least && value <= most, $"{path[^1]} is {value}, needs {least} to {most}. {(value < least ? "Raise" : "Lower")} it.", path);
}
