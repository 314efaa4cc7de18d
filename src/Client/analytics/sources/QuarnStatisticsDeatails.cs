using ObrelEngine.Utils;
using QuarnGameBase;
using Statistics;
using Uimodule;

namespace QuarnStatistics;

/// <summary>Registers this game's sources of the base parameters.</summary>
public sealed class QuarnStatisticsDeatails : StatisticsDetailsLoader
{
    protected override void InitDetails(Context context)
    {
        context.shared.AddAlias<SessionController, ISessionController>();
        context.shared.AddAlias<CurrentScreenData, ICurrentScreenData>();
        if (AssemblyScannerUtils.GetTypesList<IProgressData>(context.assemblyScanner) is [var progress, ..])
            context.shared.AddAlias<IProgressData>(progress);
    }
}

/// <summary>Starts the session when the first level has loaded.</summary>
public sealed class SessionController : SessionControllerBase
{
    protected override void SubscribeToGameLoad() => context.events.Subscribe<MainGameState.GameLoadedGlobalEvent>(HandleGameLoaded);
}

/// <summary>Tracks the current screen for analytics: the last HUD state that has a statistics title.</summary>
public sealed class CurrentScreenData : CurrentScreenDataBase
{
    protected override void OnInit(Context context) => context.events.Subscribe<HudStateChanged>(HandleHudStateChanged);

    private void HandleHudStateChanged()
    {
        if (!string.IsNullOrEmpty(HudStateChanged.statName))
            CurrentScreen = HudStateChanged.statName;
    }
}

/// <summary>This game reports no progress: all its events carry the same text.</summary>
[Sort(1000)]
public sealed class ProgressData : ContextInstance, IProgressData
{
    public string GetProgress() => "test";
}
