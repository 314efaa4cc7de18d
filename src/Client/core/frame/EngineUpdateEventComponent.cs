/*
 * Forwards engine callbacks to the bus of the context given to SetContext, which must run before
 * the first callback because context_ starts out null.
 */
namespace ObrelEngine.Infrastructure;

/// <summary>Receives the engine's callbacks for one context. Parents and children have components of their own.</summary>
public sealed class EngineUpdateEventComponent : Component
{
    private Context context_ = null!;

    public void SetContext(Context context) => context_ = context;

    protected override void Update() => context_.events.Invoke<EngineUpdateEvent>();

    protected override void FixedUpdate() => context_.events.Invoke<EngineFixedUpdateEvent>();

    protected override void LateUpdate() => context_.events.Invoke<EngineLateUpdateEvent>();

    protected override void OnFocus(bool focused)
    {
        // Stored before the event is raised, since the event carries no arguments and handlers can
        // only read the static field.
        HasFocusChanged.hasFocus = focused;
        context_.events.Invoke<HasFocusChanged>();
    }

    protected override void OnPause(bool paused)
    {
        // Inverted: paused = true gives isPlaying = false.
        IsPlayingChanged.isPlaying = !paused;
        context_.events.Invoke<IsPlayingChanged>();
    }

    protected override void OnQuit() => context_.events.Invoke<ApplicationQuit>();
}
