/*
 * Checks that sound files of several formats decode with the right length, pitch and channels, and
 * that damaged ones are refused or end early. Sound files are read from disk, changed in memory
 * where a test needs damage, and given to AudioClip.Decode; Listener plays and records the result.
 */
using static Quarn.Engine.Tests.Audio.Listener;

namespace Quarn.Engine.Tests.Audio;

/// <summary>Each file holds 400 Hz at half of full scale; a right channel is half as loud.</summary>
public sealed class SoundFileTests : IDisposable
{
    private readonly Listener listener = new();

    public void Dispose() => listener.Dispose();

    [Theory]
    [InlineData("8-bit.wav", 0.1f, 0.5f)]
    [InlineData("16-bit.wav", 0.1f, 0.25f)]
    [InlineData("24-bit.wav", 0.1f, 0.5f)]
    [InlineData("float.wav", 0.1f, 0.25f)]
    [InlineData("short.ogg", 0.5f, 0.25f)]
    [InlineData("long.ogg", 11, 0.5f)]
    [InlineData("short.mp3", 0.5f, 0.25f)]
    [InlineData("long.mp3", 11, 0.5f)]
    public void EachKindKeepsItsLengthPitchAndSides(string file, float seconds, float right)
    {
        var source = NewSource(AudioClip.Decode(Read(file), "without extension"));
        // MP3 stores whole frames and adds padding, so its length is only roughly that of the
        // source sound.
        Assert.Equal(seconds, source.Clip!.Length, file.EndsWith(".mp3") ? 0.15f : 0.001f);
        source.Play();
        listener.Host.Step(1, source.Clip.Length + 0.1f);
        Assert.False(source.IsPlaying);

        var heard = listener.Heard();
        // A window of 1920 samples from the middle is 40 ms, or 16 periods of 400 Hz, away from
        // the edges of the sound.
        var middle = new Range((int)(seconds * Rate / 2), (int)(seconds * Rate / 2) + Rate / 25);
        float[] left = heard.Left[middle];
        Assert.Equal(0.5f, left.Max(), 0.04f);
        // A file with one channel is heard equally on both sides, hence 0.5; one with two has 0.25
        // on the right.
        Assert.Equal(right, heard.Right[middle].Max(), 0.04f);
        // Counts how often the wave rises through 0.1, once in a period. The window may begin
        // inside a rise, so 15 is allowed; an octave off would give about 8 or 32.
        Assert.InRange(left.Zip(left.Skip(1)).Count(pair => pair.First < 0.1f && pair.Second >= 0.1f), 15, 16);
        Assert.Empty(Warnings);
    }

    [Theory]
    [InlineData("16-bit.wav", 0, "00")] // of no known kind
    [InlineData("16-bit.wav", 20, "5500")] // compressed
    [InlineData("16-bit.wav", 22, "0000")] // no channel
    [InlineData("16-bit.wav", 24, "00000000")] // no rate
    [InlineData("16-bit.wav", 40, "F0FFFF7F")] // claims 2 GB
    [InlineData("16-bit.wav", 40, "00000000")]
    [InlineData("16-bit.wav", 30, null)]
    [InlineData("short.ogg", 30, "FFFFFFFF")]
    [InlineData("short.ogg", 200, null)]
    [InlineData("short.mp3", 6, "7F7F7F7F")] // a tag of 256 MB
    [InlineData("short.mp3", 30, null)]
    public void ADamagedFileIsNoneAndOneWarning(string file, int place, string? bytesOrCut)
    {
        // With no bytes given, place is the length to cut to; otherwise it is where the bytes
        // overwrite the content. So 24 with "00000000" clears bytes 24 to 27.
        byte[] content = Read(file);
        if (bytesOrCut == null)
            content = content[..place];
        else
            Convert.FromHexString(bytesOrCut).CopyTo(content, place);

        Assert.Null(AudioClip.Decode(content, "harmed"));
        Assert.Contains("'harmed'", Assert.Single(Warnings));
    }

    [Theory]
    [InlineData("long.mp3")]
    [InlineData("long.ogg")]
    public void DamageInTheMiddleEndsAVoiceAtWorst(string file)
    {
        // A fixed seed makes the damage the same in each run.
        var random = new RandomSource(3);
        for (int attempt = 0; attempt < 6; attempt++)
        {
            byte[] content = Read(file);
            for (int i = 0; i < 200; i++)
                content[random.Next(content.Length / 2, content.Length)] = (byte)random.Next(256);
            NewSource(AudioClip.Decode(content, $"harmed {attempt}")).Play();
        }

        // 13 seconds outlast the 11 seconds of the sound, so a voice still in use would be stuck.
        listener.Host.Step(13, seconds: 1);
        Assert.Equal(0, AudioOutput.VoicesInUse);
        Assert.All(Warnings, line => Assert.StartsWith("The sound 'harmed", line));
        // The attempt's number is part of the name, so two equal lines would mean that one sound
        // reported the same damage twice.
        Assert.Distinct(Warnings);
    }

    /// <summary>
    /// Each call reads a new array, which the tests may overwrite freely.
    /// </summary>
    private static byte[] Read(string file) => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", "Files", file));
}
