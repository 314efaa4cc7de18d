using ObrelEngine.Infrastructure;

namespace AudioModule;

/// <summary>Plays sounds by their group, and gives access to the music. Short sounds share one audio source.</summary>
public sealed class AudioManager : SharedObject
{
    private readonly Dictionary<int, SoundGroupController> sounds_ = [];
    private readonly Dictionary<int, AudioSource> tempSources_ = [];
    private MusicController musicController_ = null!;
    private AudioSource soundSource_ = null!;

    /// <summary>The volume of the shared source. Temporary sources ignore both volume and mute.</summary>
    public float SoundVolume { get => soundSource_.Volume; set => soundSource_.Volume = value; }

    public bool SoundMute { get => soundSource_.Mute; set => soundSource_.Mute = value; }

    public float MusicVolume { get => musicController_.MusicSource.Volume; set => musicController_.MusicSource.Volume = value; }

    public bool MusicMute { get => musicController_.MusicSource.Mute; set => musicController_.MusicSource.Mute = value; }

    public float AmbientVolume { get => musicController_.AmbientSource.Volume; set => musicController_.AmbientSource.Volume = value; }

    public bool AmbientMute { get => musicController_.AmbientSource.Mute; set => musicController_.AmbientSource.Mute = value; }

    public void Load(ForkHelper fork)
    {
        foreach (var group in context.content!.GetMap<SoundGroupsEntry>().Values)
        {
            var controller = new SoundGroupController(group, context);
            if (controller.Load(fork))
                sounds_[group.Id] = controller;
        }

        musicController_.Load(fork);
    }

    /// <summary>Plays a sound of the group and returns the source, even if the group played nothing on it. Returns null for a group without sounds.</summary>
    public AudioSource? PlaySound(SoundArgs args)
    {
        if (FindGroup(args.id) is not { } group)
            return null;
        if (args.createSource)
            return PlayOnTempSource(group, args);
        group.Play(soundSource_, args);
        return soundSource_;
    }

    /// <summary>Stops the group's own source. If it has none, stops the shared source with everything that plays on it.</summary>
    public void StopSound(SoundArgs args)
    {
        if (FindGroup(args.id) is not { } group)
            return;
        if (!tempSources_.Remove(args.id, out var source))
        {
            // The request may still be marked from its time with a source of its own, but the shared one has to stay.
            group.Stop(soundSource_, new SoundArgs(args.id) { transitionDuration = args.transitionDuration });
        }
        else if (source.Exists())
        {
            group.Stop(source, args);
        }
    }

    public void PlayMusic(SoundArgs args, float transitionDuration) => musicController_.PlayMusic(args, force: false, transitionDuration);

    public void StopMusic(float duration) => musicController_.StopMusic(duration);

    public void PlayAmbient(SoundArgs args) => musicController_.PlayAmbient(args);

    public void StopAmbient() => musicController_.StopAmbient();

    internal static void ReportMissing(int id) => Log.Info("There is no sound {0}", id);

    protected override void OnInit()
    {
        soundSource_ = MusicController.CreateSource("SoundController");
        musicController_ = context.shared.Add<MusicController>();
    }

    protected override void OnDispose() => soundSource_.DestroyObject();

    private SoundGroupController? FindGroup(int id)
    {
        if (!sounds_.TryGetValue(id, out var group))
            ReportMissing(id);
        return group;
    }

    /// <summary>
    /// Plays on a new source, which replaces the group's earlier one unless the group plays nothing. It is destroyed with the active scene at the
    /// latest.
    /// </summary>
    private AudioSource PlayOnTempSource(SoundGroupController group, SoundArgs args)
    {
        args.destroyOnComplete = true;
        var source = new SceneObject("SoundControllerForLoop").AddComponent<AudioSource>();
        source.PlaysOnAwake = true;
        var plays = group.Play(source, args);
        if (tempSources_.TryGetValue(args.id, out var earlier) && earlier.Exists())
        {
            if (!plays)
            {
                source.DestroyObject();
                return earlier;
            }

            earlier.Stop();
            earlier.DestroyObject();
        }

        return tempSources_[args.id] = source;
    }
}
