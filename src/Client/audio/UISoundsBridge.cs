/*
 * Maps element titles to sound requests once at start, then answers each ElementInvokedEvent by
 * looking up the element's id and playing the match through AudioManager.
 */
using UIActionsBusModule;
using UimoduleContent;

namespace AudioModule;

/// <summary>Plays the click sound of each button whose UI element has one.</summary>
public sealed class UISoundsBridge : SharedObjectWithDisposeFlagCheck
{
    /// <summary>
    /// One request serves every click on its element; PlaySound alters a request only when
    /// createSource is set.
    /// </summary>
    private readonly Dictionary<string, SoundArgs> sounds_ = [];
    private AudioManager audioManager_ = null!;

    protected override void Initialize()
    {
        audioManager_ = GetSharedObject<AudioManager>();
        Subscribe(context.events.Subscribe<ElementInvokedEvent>(HandleElementInvoked));
        foreach (var element in context.content!.GetMap<UiElementEntry>().Values)
        {
            // If two elements share a title, the one read last decides the sound.
            if (element.Sound.NotNull && !string.IsNullOrEmpty(element.TechTitle))
                sounds_[element.TechTitle] = new SoundArgs(element.Sound.Id);
        }
    }

    private void HandleElementInvoked()
    {
        if (ElementInvokedEvent.elementId is { } id && sounds_.TryGetValue(id, out var click))
            audioManager_.PlaySound(click);
    }
}
