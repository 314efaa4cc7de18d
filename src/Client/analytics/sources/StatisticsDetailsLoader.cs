using ObrelEngine.Utils;

namespace Statistics;

/// <summary>Base of the loader with which a game tells the hub about its screens, its progress and the start of a session.</summary>
public abstract class StatisticsDetailsLoader : IPluginLoader
{
    public virtual void Execute(Context context)
    {
    }

    public virtual void OnDeployLoaded(Context context) => InitDetails(context);

    /// <summary>Registers <see cref="ISessionController"/>, <see cref="ICurrentScreenData"/> and <see cref="IProgressData"/>.</summary>
    protected abstract void InitDetails(Context context);
}

/// <summary>Marks the service that raises <see cref="SessionStartGlobalEvent"/>.</summary>
public interface ISessionController : IContextInstance;

/// <summary>Provides the current and the previous screen for statistics events.</summary>
public interface ICurrentScreenData : IContextInstance
{
    string? CurrentScreen { get; set; }

    string? PreviousScreen { get; set; }
}

/// <summary>Provides the player's progress for statistics events.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IProgressData : IContextInstance
{
    string? GetProgress();
}
