/*
 * Renders short sound descriptions and measures their samples, then spoils a copy of the content
 * and reads what the builder reports. The first two tests go through Play, which stores the JSON
 * as sounds/new.json and gets a Recording back. The theory builds the changed sound with
 * SoundBundles.Make and finds the mistake in the Problems of the same Sources.
 */
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Sounds;

namespace Quarn.Game.Tests.Builder;

public sealed class SoundTests
{
    [Fact]
    public void AnEffectStartsAndEndsAtRestAndRingsAtItsPitch()
    {
        var sound = Play("""{ "strokes": [{ "body": "stone", "pitch": "Bb4", "decay": 0.25, "level": 9, "noise": 1 }] }""");

        Assert.Equal((0, 0, 0.6f), (sound.Samples[0], sound.Samples[^1], sound.Seconds));
        Assert.Equal(Recording.EffectLoudness, sound.Loudness(), 0.01f);
        // The window of 16384 samples around 8192 begins at the first sample. Its strongest bin
        // times Rate / 16384 is the pitch in hertz; Bb4 lies a semitone above 440, at 466.2.
        var spectrum = Spectrum.At(sound.Samples, middle: 8192, length: 16384);
        Assert.Equal(466.2f, Array.IndexOf(spectrum, spectrum.Max()) * sound.Rate / 16384f, 3f);
    }

    [Fact]
    public void WhatRingsAtTheEndOfAPieceGoesOnAtItsBeginning()
    {
        var sound = Play("""
            { "music": { "tempo": 120, "bars": 2, "tracks": [{ "body": "hollow", "decay": 0.3, "noise": 0, "notes": [". . . . . . . D2"] }] } }
            """);

        // Eight beats of half a second make 4 seconds, so the last note's ring must not lengthen
        // the piece.
        Assert.Equal(4, sound.Seconds);
        Assert.InRange(sound.Samples[..1000].Max() / sound.Samples[^1000..].Max(), 0.7f, 1);
        Assert.InRange(Math.Abs(sound.Samples[0] - sound.Samples[^1]), 0, sound.Samples.Max() / 50);
    }

    [Theory]
    [InlineData("sounds/pay.json strokes[0].pitch=\"H5\"", "\"H5\" is no note")]
    [InlineData("sounds/pay.json strokes[0].decay=0", "decay is 0, needs 0.01 to 0.5")]
    [InlineData("sounds/pay.json strokes=[{ \"body\": \"wood\", \"pitch\": \"E5\", \"decay\": 0.01 }]", "it peaks at", "sounds/pay.json")]
    [InlineData("sounds/pay.json strokes=[{ \"body\": \"hollow\", \"pitch\": \"D3\", \"decay\": 0.13 }]", "from A1 to A2")]
    [InlineData("sounds/music_calm.json music.tracks[0].notes=[\"C6*\"]", "\"C6*\" is no note")]
    [InlineData("sounds/music_calm.json music.tracks[0].notes=[\"D5 | D5 | D5\"]; sounds/music_calm.json music.bars=32", "notes has 3 bars")]
    [InlineData("sounds/music_calm.json music.tempo=0", "tempo is 0")]
    public void AMistakeIsToldOnce(string change, string words, string? place = null)
    {
        var content = new ContentCopy().Change(change);
        var sources = new Sources(content.Files);

        // The first word of the change names the sound: "sounds/pay.json strokes[0].decay=0"
        // builds "pay".
        ContentCopy.InBuildersCulture(() => SoundBundles.Make(sources, Path.GetFileNameWithoutExtension(change.Split(' ')[0])));

        content.AssertTold(sources.Problems.All, words, place ?? change);
        Assert.Single(sources.Problems.All);
    }

    private static Recording Play(string description) => SoundBundles.Play(new Sources(new ContentCopy { ["sounds/new.json"] = description }.Files), "new")!;
}
