namespace Statistics;

/// <summary>Raises <see cref="SessionStartGlobalEvent"/>. A game derives from it to say when it has loaded.</summary>
public abstract class SessionControllerBase : ISessionController
{
    protected Context context { get; private set; } = null!;

    public virtual void Init(Context context)
    {
        this.context = context;
        SubscribeToGameLoad();
    }

    protected abstract void SubscribeToGameLoad();

    protected void HandleGameLoaded() => context.events.Invoke<SessionStartGlobalEvent>();
}

/// <summary>Raised when the game has loaded and the player can play.</summary>
public sealed class SessionStartGlobalEvent : GlobalEvent;
