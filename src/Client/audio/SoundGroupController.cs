using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace AudioModule;

/// <summary>Plays a group of interchangeable clips in shuffled order: none repeats before all have been played.</summary>
public sealed class SoundGroupController(SoundGroupsEntry groupEntry_, Context context_)
{
    private readonly HashSet<object> playingBySources_ = new(ReferenceEqualityComparer.Instance);
    private readonly EngineTimerManager timerManager_ = context_.GetSharedObject<EngineTimerManager>();
    private RandomBagList<SoundData>? sounds_;

    /// <summary>Starts loading the group's sounds. Returns false if none of them has a bundle.</summary>
    public bool Load(ForkHelper fork)
    {
        var files = context_.GetSharedObject<FilesManager>();
        var sounds = new List<SoundData>(groupEntry_.Sounds.Count);
        foreach (var sound in groupEntry_.Sounds)
        {
            if (sound is not null && sound.TryGetFullBundlePath(out var path))
                sounds.Add(new SoundData(sound.Id, files.AddLoadTask(new LoadFileArgs(path, FileType.AudioBundle) { queue = fork })));
        }

        if (sounds.Count > 0)
            sounds_ = new RandomBagList<SoundData>(sounds, variationsRange: 1);
        return sounds_ is not null;
    }

    /// <summary>Plays the next clip. Returns false if it would overlap or has not been loaded.</summary>
    public bool Play(AudioSource source, SoundArgs args)
    {
        if (WouldOverlap(args) || sounds_?.Pop().Clip is not { } clip)
            return false;

        FinishStop(source);
        if (args.loop)
        {
            (source.Clip, source.Loops) = (clip, true);
            source.Play();
        }
        else
        {
            // A loop that plays on this source goes on.
            source.Loops &= source.IsPlaying;
            source.PlayOneShot(clip);
        }

        if (groupEntry_.AvoidOverlayBool)
            CountAsPlaying(args.sourceObject ?? this, clip.Length);
        return true;
    }

    public void Stop(AudioSource source, SoundArgs args)
    {
        FinishStop(source);
        var fade = source.IsPlaying ? source.FadeOut(args.transitionDuration) : null;
        if (!args.destroyOnComplete)
            return;
        if (fade is null)
            source.DestroyObject();
        else
            fade.OnComplete(source.DestroyObject);
    }

    /// <summary>Completes a fade-out that is running on the source, whichever group started it.</summary>
    private static void FinishStop(AudioSource source) => Tween.KillTarget(source, complete: true);

    private bool WouldOverlap(SoundArgs args)
    {
        if (!groupEntry_.AvoidOverlayBool)
            return false;
        return groupEntry_.SameSourceAvoidanceBool
            ? args.sourceObject is not null && playingBySources_.Contains(args.sourceObject)
            : playingBySources_.Count > 0;
    }

    private void CountAsPlaying(object key, float seconds)
    {
        playingBySources_.Add(key);
        timerManager_.SetTimer(seconds, enable: true).Subscribe(() => playingBySources_.Remove(key));
    }
}
