/*
 * Checks how voices are timed, faded, limited, looped and ended, mostly by measuring the recording
 * that Listener makes. A test starts sources, steps the host and looks at IsPlaying or VoicesInUse
 * while the game still runs; Heard then ends the game and returns the samples. A default step is a
 * sixtieth of a second, or 800 samples at 48000 Hz, and the expected counts rest on that.
 */
using SDL;
using static Quarn.Engine.Tests.Audio.Listener;

namespace Quarn.Engine.Tests.Audio;

public sealed class MixingTests : IDisposable
{
    private readonly Listener listener = new();

    private HeadlessHost Host => listener.Host;

    public void Dispose() => listener.Dispose();

    [Fact]
    public void ASoundTakesItsOwnTimeAtAnyScaleButRestsWhileMinimised()
    {
        var source = NewSource();
        Time.Scale = 0;
        source.PlayOneShot(Clip(0.5, _ => 0.25));
        // Half a second is 30 steps: 10 here, 19 after the window is restored, and one last that
        // ends the sound. The 100 minimised steps don't count, and neither does the time scale of
        // 0.
        Host.Step(10);
        Host.Input.Minimise(true);
        Host.Step(100);
        Host.Input.Minimise(false);
        Host.Step(19);
        Assert.True(source.IsPlaying);
        Host.Step();
        Assert.Equal((false, 0), (source.IsPlaying, AudioOutput.VoicesInUse));
        Host.Step(30);

        float[] heard = listener.Heard().Left;
        // 10 + 19 + 1 + 30 steps make 60, exactly one second of recording, so nothing was written
        // while minimised.
        Assert.Equal((Rate, Rate / 2), (heard.Length, heard.Count(sample => sample == 0.25f)));
    }

    [Theory]
    [InlineData("volume and fade", 0.125f, true)]
    [InlineData("mute", 0, true)]
    [InlineData("stop", 0, false)]
    [InlineData("stop, and loud again", 0, false)]
    [InlineData("switch off", 0, false)]
    [InlineData("unload", 0, false)]
    public void AChangeReachesARunningOneShotWithoutAClick(string change, float level, bool playsOn)
    {
        var source = NewSource();
        var clip = Clip(1, _ => 0.5);
        source.PlayOneShot(clip);
        Host.Step(3);
        // The cast gives the method group a delegate type, without which + could not join it to
        // the lambda. Raising Fade after Stop must not bring the sound back.
        Action make = change switch
        {
            "volume and fade" => () => (source.Volume, source.Fade) = (0.5f, 0.5f),
            "mute" => () => source.Mute = true,
            "stop" => source.Stop,
            "stop, and loud again" => (Action)source.Stop + (() => source.Fade = 1),
            "switch off" => () => source.Enabled = false,
            _ => () => EngineObject.DestroyNow(clip),
        };
        make();
        Host.Step(2);

        Assert.Equal(playsOn, source.IsPlaying);
        float[] heard = listener.Heard().Left[1000..];
        // Volume and fade multiply: 0.5 * 0.5 * 0.5 = 0.125.
        Assert.Equal((0.5f, level), (heard[0], heard[^1]));
        // A fall from 0.5 to 0 in steps no greater than this takes at least 400 samples, so a
        // change made at once would fail.
        Assert.InRange(GreatestStep(heard), 0, 0.5f / 400);
    }

    [Fact]
    public void ACrowdPushesOutTheOldestOneShotButNoLoopAndDoesNotCrackle()
    {
        var tone = Clip(1, time => 0.8 * Math.Sin(Math.Tau * 100 * time));
        AudioSource loop = NewSource(tone, loops: true), oldest = NewSource(), crowd = NewSource();
        loop.Play();
        oldest.PlayOneShot(tone);
        Host.Step(3);
        // With the loop and the oldest one-shot this fills the voices exactly, so nothing has to
        // give way yet.
        for (int i = 0; i < AudioOutput.MostVoices - 2; i++)
            crowd.PlayOneShot(tone);
        Assert.True(oldest.IsPlaying);
        for (int i = 0; i < 10; i++)
            crowd.PlayOneShot(tone);
        Assert.Equal((true, false, AudioOutput.MostVoices), (loop.IsPlaying, oldest.IsPlaying, AudioOutput.VoicesInUse));
        Host.Step(150);

        float[] heard = listener.Heard().Left;
        // So many tones of 0.8 would add up far beyond full scale; the mix has to be held below 1
        // without cutting the waves into steps.
        Assert.InRange(heard.Max(Math.Abs), 0.9f, 0.96f);
        Assert.InRange(GreatestStep(heard), 0, 0.06f);
        // After 150 steps the one-second sounds are over and the loop is alone, so its own peak of
        // 0.8 must be back.
        Assert.Equal(0.8f, heard[^1000..].Max(), 0.01f);
    }

    [Theory]
    [InlineData(0.25, 48000)]
    [InlineData(10.5, 32000)] // decoded while it plays
    public void ALoopHasNoSeamAndEndsWhenItIsNoLoopAnyMore(double seconds, int rate)
    {
        var source = NewSource(Clip(seconds, time => 0.5 * Math.Cos(Math.Tau * 200 * time), rate), loops: true);
        source.Play();
        // Three halves bring the loop to the middle of its second pass. The next step stops 0.01 s
        // before that pass ends, and the last goes 0.01 s beyond it.
        Host.Step(3, (float)seconds / 2);
        source.Loops = false;
        Host.Step(1, (float)seconds / 2 - 0.01f);
        Assert.True(source.IsPlaying);
        Host.Step(1, 0.02f);
        Assert.False(source.IsPlaying);

        float[] heard = listener.Heard().Left;
        int start = Array.FindIndex(heard, sample => sample != 0);
        // The clip holds whole periods, so the wave itself has no jump at the seam. The last 1000
        // samples are left out because the cosine ends at its peak there.
        Assert.InRange(GreatestStep(heard[..^1000]), 0, 0.015f);
        Assert.All(Enumerable.Range((int)(seconds * Rate) - 1000, 2000), i => Assert.Equal(0.5 * Math.Cos(Math.Tau * 200 * i / Rate), heard[start + i], 0.001));
    }

    [Fact]
    public void PlayingAllocatesNothing()
    {
        NewSource(Clip(11, Math.Sin, 8000)).Play();
        NewSource(Clip(0.1, Math.Sin), loops: true).Play();
        // These steps come before the measurement, so that what is allocated once at the start
        // isn't counted.
        Host.Step(10);
        Assert.Equal(0, Garbage.Of(() => Host.Step(60)));
    }

    [Fact]
    public void WithoutADeviceThereIsOneWarningAndSoundsStillEnd()
    {
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "no such driver"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        AudioOutput.OpenDevice();
        // The hint holds for the whole process and would otherwise reach later tests.
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        var source = NewSource();
        source.PlayOneShot(Clip(0.5, Math.Sin));
        Host.Step(30);

        Assert.False(source.IsPlaying);
        Assert.StartsWith("No sound", Assert.Single(Warnings));
    }
}
