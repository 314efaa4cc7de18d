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
        var spectrum = Spectrum.At(sound.Samples, middle: 8192, length: 16384);
        Assert.Equal(466.2f, Array.IndexOf(spectrum, spectrum.Max()) * sound.Rate / 16384f, 3f);
    }

    [Fact]
    public void WhatRingsAtTheEndOfAPieceGoesOnAtItsBeginning()
    {
        var sound = Play("""
            { "music": { "tempo": 120, "bars": 2, "tracks": [{ "body": "hollow", "decay": 0.3, "noise": 0, "notes": [". . . . . . . D2"] }] } }
            """);

        Assert.Equal(4, sound.Seconds);
        Assert.InRange(sound.Samples[..1000].Max() / sound.Samples[^1000..].Max(), 0.7f, 1);
        Assert.InRange(Math.Abs(sound.Samples[0] - sound.Samples[^1]), 0, sound.Samples.Max() / 50);
    }

    [Theory]
    [InlineData("pay", "\"E5\"", "\"H5\"", "\"H5\" is no note")]
    [InlineData("pay", "0.06", "0", "decay is 0, needs 0.01 to 0.5")]
    [InlineData("pay", "0.06", "0.01", "it peaks at")]
    [InlineData("swallow_a", "\"D2\"", "\"D3\"", "from A1 to A2")]
    [InlineData("music_calm", "C6!", "C6*", "\"C6*\" is no note")]
    [InlineData("music_calm", "| E5 . D5 . A4", "E5 . D5 . A4", "notes has 31 bars")]
    [InlineData("music_storm", "126", "0", "tempo is 0")]
    public void AMistakeIsToldOnce(string name, string sound, string mistaken, string told)
    {
        var content = new ContentCopy();
        var file = $"sounds/{name}.json";
        var place = content[file].IndexOf(sound, StringComparison.Ordinal);
        content[file] = content[file].Remove(place, sound.Length).Insert(place, mistaken);
        var sources = new Sources(content.Files);

        ContentCopy.InBuildersCulture(() => SoundBundles.Make(sources, name));

        Assert.Contains(told, Assert.Single(sources.Problems.All).Text);
    }

    private static Recording Play(string description) => SoundBundles.Play(new Sources(new ContentCopy { ["sounds/new.json"] = description }.Files), "new")!;
}
