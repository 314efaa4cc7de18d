using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace AudioModule;

/// <summary>
/// Plays the music, fading through silence between tracks, and the ambient loop, each on its own source. Fades use unscaled time, and never
/// change the player's volume setting.
/// </summary>
public sealed class MusicController : ContextInstance
{
    private readonly Dictionary<int, SoundData> music_ = [];
    private SoundArgs? pendingMusic_;
    private SoundArgs? pendingAmbient_;
    private CachedContentLink<MusicEntry> currentMusic_;
    private Tween? volumeTween_;

    public AudioSource MusicSource { get; set; } = null!;

    public AudioSource AmbientSource { get; set; } = null!;

    /// <summary>Creates an audio source on an object that survives scene changes.</summary>
    public static AudioSource CreateSource(string name)
    {
        var holder = new SceneObject(name);
        Scenes.Keep(holder);
        return holder.AddComponent<AudioSource>();
    }

    public void Load(ForkHelper fork)
    {
        var files = GetSharedObject<FilesManager>();
        foreach (var track in context.content!.GetMap<MusicEntry>().Values)
        {
            if (track.Sound.Entry is { } sound && sound.TryGetFullBundlePath(out var path))
                files.AddLoadTask(new LoadFileArgs(path, FileType.AudioBundle) { queue = fork, callback = file => OnSoundLoaded(track.Id, file) });
        }
    }

    /// <summary>Plays a track. One that is not loaded yet starts when it is, unless something else is requested meanwhile.</summary>
    /// <param name="force">Restarts the track even if it is the current track.</param>
    /// <param name="transitionDuration">In seconds: half for the fade-out, half for the fade-in.</param>
    public void PlayMusic(SoundArgs args, bool force, float transitionDuration)
    {
        pendingMusic_ = null;
        if (!force && currentMusic_.Id == args.id)
            return;
        if (FindClip(args.id) is not { } clip)
        {
            pendingMusic_ = args;
            return;
        }

        volumeTween_?.Kill();
        if (transitionDuration > 0 && currentMusic_.NotNull)
            SwitchMusic(clip, transitionDuration);
        else
            PlayImmediately(clip);
        currentMusic_ = args.id;
    }

    public void StopMusic(float duration)
    {
        // Without a current track the tween is an earlier stop, which is finished first.
        volumeTween_?.Kill(complete: currentMusic_.IsNull);
        volumeTween_ = MusicSource.FadeOut(MusicSource.IsPlaying ? duration : 0);
        currentMusic_ = 0;
        pendingMusic_ = null;
    }

    public void PlayAmbient(SoundArgs args)
    {
        StopAmbient();
        if (FindClip(args.id) is { } clip)
            Loop(AmbientSource, clip);
        else
            pendingAmbient_ = args;
    }

    public void StopAmbient()
    {
        AmbientSource.Stop();
        pendingAmbient_ = null;
    }

    protected override void OnInit()
    {
        MusicSource = CreateSource("MusicController");
        AmbientSource = CreateSource("Ambient");
    }

    protected override void OnDispose()
    {
        volumeTween_?.Kill();
        (pendingMusic_, pendingAmbient_) = (null, null);
        AmbientSource.DestroyObject();
        MusicSource.DestroyObject();
    }

    private static void Loop(AudioSource source, AudioClip clip)
    {
        (source.Clip, source.Loops) = (clip, true);
        source.Play();
    }

    private void OnSoundLoaded(int id, FileHolder? sound)
    {
        music_[id] = new SoundData(id, sound);
        if (pendingMusic_?.id == id)
            PlayMusic(pendingMusic_, force: false, transitionDuration: 0);
        if (pendingAmbient_?.id == id)
            PlayAmbient(pendingAmbient_);
    }

    private AudioClip? FindClip(int id)
    {
        var clip = music_.GetValueOrDefault(id)?.Clip;
        if (clip is null)
            AudioManager.ReportMissing(id);
        return clip;
    }

    private void PlayImmediately(AudioClip clip)
    {
        Loop(MusicSource, clip);
        MusicSource.Fade = 1;
    }

    private void SwitchMusic(AudioClip clip, float duration) =>
        volumeTween_ = new Sequence(MusicSource)
            .Append(MusicSource.FadeTo(0, duration / 2).With(Ease.Linear))
            .AppendCallback(() => Loop(MusicSource, clip))
            .Append(MusicSource.FadeTo(1, duration / 2).With(Ease.Linear))
            .Unscaled();
}
