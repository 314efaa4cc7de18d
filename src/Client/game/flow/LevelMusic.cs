/*
 * Turns game events into requests for one of two tracks. A loaded scene, the building phase and
 * the win or defeat window lead to the calm piece, and the defence phase to the storm. Both go
 * through Play, which finds the track by title in the content.
 */
using AudioModule;
using QuarnGameUI;
using Uimodule;

namespace QuarnGameBase;

/// <summary>Chooses the music: the storm while the base is being defended, the calm piece at all other times.</summary>
public sealed class LevelMusic : SharedObjectWithDisposeFlagCheck
{
    private const string Calm = "calm";
    private const string Storm = "storm";
    private const float SecondsToCalm = 2;
    private const float SecondsToStorm = 1;

    protected override void Initialize()
    {
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, PlayCalm);
        Subscribe(context.events.Subscribe<BuildingPhaseStartedGlobalEvent>(PlayCalm));
        Subscribe(context.events.Subscribe<DefencePhaseStartedGlobalEvent>(() => Play(Storm, SecondsToStorm)));
        Subscribe(context.events.Subscribe<GlobalWindowsEvent>(HandleWindowChanged));
    }

    private void HandleWindowChanged()
    {
        // The handler gets no argument, so the window comes from the event's static field.
        if (GlobalWindowsEvent.currentWindow == QuarnGameUiWindows.WinDefeatWindow)
            PlayCalm();
    }

    private void PlayCalm() => Play(Calm, SecondsToCalm);

    private void Play(string title, float transitionSeconds)
    {
        // Without a row of this title nothing is requested.
        if (context.content!.GetMap<MusicEntry>().Values.FirstOrDefault(row => row.TechTitle == title) is { } track)
            GetSharedObject<AudioManager>().PlayMusic(new SoundArgs(track.Id), transitionSeconds);
    }
}
