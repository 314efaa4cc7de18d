using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>The system's default sound output. It asks the mixer for samples on a thread of its own.</summary>
internal sealed unsafe class AudioDevice : IDisposable
{
    private const int BlockFrames = 1024;

    // Wireless headphones take a while to wake up.
    private const float LongestSilenceSeconds = 2;

    private readonly float[] block = new float[BlockFrames * Mixer.Channels];
    private readonly Mixer mixer;
    private GCHandle<AudioDevice> self;
    private SDL_AudioStream* stream;
    private volatile bool hasAsked;
    private float silentSeconds;
    private bool hasWarned;

    private AudioDevice(Mixer mixer)
    {
        this.mixer = mixer;
        Sdl.Start(SDL_InitFlags.SDL_INIT_AUDIO);
        self = new GCHandle<AudioDevice>(this);
        try
        {
            var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = Mixer.Channels, freq = Mixer.Rate };
            stream = Sdl.Check(SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Ask, GCHandle<AudioDevice>.ToIntPtr(self)), "Opening the device");
            Sdl.Check(SDL_ResumeAudioStreamDevice(stream));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Opens the default device. Where there is none, it logs a warning and returns null.</summary>
    public static AudioDevice? TryOpen(Mixer mixer)
    {
        try
        {
            return new AudioDevice(mixer);
        }
        catch (SdlException failure)
        {
            Warn(failure.Message);
            return null;
        }
    }

    /// <summary>Whether the device still requests samples; call it once a frame. False while the device has hung for some time; it may come back.</summary>
    public bool IsAsking(float frameSeconds)
    {
        silentSeconds = hasAsked ? 0 : silentSeconds + frameSeconds;
        hasAsked = false;
        if (silentSeconds < LongestSilenceSeconds)
            return true;
        WarnOnce("The device no longer answers.");
        return false;
    }

    /// <summary>Handles an unplugged output. SDL switches to another one, and goes on requesting samples even when none is left.</summary>
    public void NoteRemoved()
    {
        using var left = SDL_GetAudioPlaybackDevices();
        if (left is not { Count: > 0 })
            WarnOnce("The last device is gone.");
    }

    /// <summary>Closes the device, and waits for its thread.</summary>
    public void Dispose()
    {
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        stream = null;
        self.Dispose();
        Sdl.Stop(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static void Warn(string? reason) => EngineConsole.Warn($"No sound: {reason}");

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ask(nint userdata, SDL_AudioStream* stream, int bytesNeeded, int bytesInAll)
    {
        const int frameBytes = Mixer.Channels * sizeof(float);
        var device = GCHandle<AudioDevice>.FromIntPtr(userdata).Target;
        device.hasAsked = true;
        fixed (float* samples = device.block)
        {
            for (int left = (bytesNeeded + frameBytes - 1) / frameBytes; left > 0; left -= BlockFrames)
            {
                int frames = Math.Min(left, BlockFrames);
                device.mixer.Mix(device.block.AsSpan(0, frames * Mixer.Channels), mayDecode: false);
                SDL_PutAudioStreamData(stream, (nint)samples, frames * frameBytes);
            }
        }
    }

    private void WarnOnce(string? reason)
    {
        if (!hasWarned)
            Warn(reason);
        hasWarned = true;
    }
}
