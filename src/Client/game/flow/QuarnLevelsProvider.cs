using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameContent;
using QuarnGameUI;
using SystemUI;
using Uimodule;

namespace ObjectsInteractionsModule;

/// <summary>
/// Knows which level is played, and loads it. Levels follow each other in their order and begin again after the last;
/// a tutorial that was passed is skipped. Each run starts with the first.
/// </summary>
public sealed class QuarnLevelsProvider : SharedObjectWithDisposeFlagCheck
{
    private const string tutorialKey_ = "Tutorial";

    private readonly List<QuarnLevelsEntry> levels_ = [];
    private ScenesManager scenesManager_ = null!;
    private WindowsManager windowsManager_ = null!;
    private QuarnMobsManager mobsManager_ = null!;
    private MarkersManager markersManager_ = null!;
    private int currentLevelNumber_;

    /// <summary>The task queue of the latest load.</summary>
    private TaskQueue? queue_;

    /// <summary>Raised when the next level is about to load. The previous level's scene, if any, is still loaded.</summary>
    public event Action? LevelLeft;

    /// <summary>Raised after the callback of <see cref="LoadLevel"/>, and before <see cref="ScenesManager.OnSceneLoaded"/>.</summary>
    public event Action? OnLevelLoaded;

    /// <summary>The current level; after a win, already the next one. Null only when the content has no levels.</summary>
    public QuarnLevelsEntry CurrentLevel { get; set; } = null!;

    /// <summary>Loads the current level, or the next one if it cannot be loaded. If none can, the callback is never called.</summary>
    public void LoadLevel(Action? callback)
    {
        LevelLeft.SafeInvoke();
        mobsManager_.ReleaseAllMobs();
        Load(callback, untried: levels_.Count);
    }

    /// <summary>Loads the current level in place of one that was played, and shows the start window over it.</summary>
    public void LoadLobby() => LoadLevel(() =>
    {
        mobsManager_.ReleasePlayerMob();
        markersManager_.DestroyAllMarkers();
        windowsManager_.OpenWindow(QuarnGameUiWindows.StartWindow, force: true);
    });

    [DebugMethod]
    public void LoadQuarnLevel(int levelNumber)
    {
        if (levelNumber < 0 || levelNumber >= levels_.Count)
        {
            EngineConsole.Error($"Try load level with invalid number \"{levelNumber}\"");
            return;
        }

        Select(levelNumber);
        LoadLobby();
    }

    protected override void Initialize()
    {
        scenesManager_ = GetSharedObject<ScenesManager>();
        windowsManager_ = GetSharedObject<WindowsManager>();
        mobsManager_ = GetSharedObject<QuarnMobsManager>();
        markersManager_ = GetSharedObject<MarkersManager>();
        Subscribe(context.events.Subscribe<AllQuestCompletedEvent>(OnLevelCompleate));
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(() => queue_?.Update()));

        ReadLevels();
        if (levels_.Count == 0)
            return;
        SelectUnpassed(0);
    }

    private void ReadLevels()
    {
        var rows = context.content!.GetMap<QuarnLevelsEntry>().Values;
        foreach (var level in rows.Where(row => row.IsActiveBool).OrderBy(row => row.Order))
        {
            if (levels_.Count > 0 && levels_[^1].Order == level.Order)
                Exc.Report(ExcMap.RUNTIME_WARNING, $"Two levels have the order {level.Order}", this, level);
            levels_.Add(level);
        }
    }

    /// <summary>Selects a level by its place in the order, which begins again after the last.</summary>
    private void Select(int levelNumber)
    {
        currentLevelNumber_ = levelNumber % levels_.Count;
        CurrentLevel = levels_[currentLevelNumber_];
    }

    /// <summary>
    /// Selects a level. If it is a tutorial and the tutorial was passed, selects the next one that is none; if all levels are tutorials, stays with
    /// this one.
    /// </summary>
    private void SelectUnpassed(int levelNumber)
    {
        Select(levelNumber);
        if (Preferences.GetInt(tutorialKey_) == 0)
            return;
        for (var i = 0; i < levels_.Count && CurrentLevel.IsTutorialLevelBool; i++)
            Select(currentLevelNumber_ + 1);
    }

    private void OnLevelCompleate()
    {
        if (CurrentLevel.IsTutorialLevelBool)
            Preferences.SetInt(tutorialKey_, 1);
        SelectUnpassed(currentLevelNumber_ + 1);
    }

    private void Load(Action? callback, int untried)
    {
        if (untried == 0)
        {
            if (GetSharedObject<ContentLoaderModel>().TryRestartWithOtherDeploy())
                return;

            // Messages fade, and there is nothing else to show.
            SetLoading(true);
            GetSharedObject<UILoadingScreen>().SetLoadingText(Localisation.Get("Quarn_NoLevel", false));
            return;
        }

        // One that has to be downloaded takes a while.
        if (CurrentLevel.TryGetFullBundlePath(out var bundle) && !GetSharedObject<FilesManager>().ExistLocally(bundle))
            SetLoading(true);
        var queue = queue_ = new TaskQueue("scenesManager") { context = context, Settings = { allowSync = false } };
        scenesManager_.LoadScene(CurrentLevel, queue, HandleLoaded, HandleFailed);

        void HandleLoaded()
        {
            callback.SafeInvoke();
            OnLevelLoaded.SafeInvoke();
            if (LoadingStatusChangedEvent.IsLoading)
                SetLoading(false);
        }

        void HandleFailed()
        {
            queue.Dispose();
            if (queue != queue_)
                return;
            MessageBroadcaster.ReportInfo(Localisation.Get("Quarn_LevelFailed", false));
            SelectUnpassed(currentLevelNumber_ + 1);
            Load(callback, untried - 1);
        }
    }

    private void SetLoading(bool isLoading)
    {
        LoadingStatusChangedEvent.IsLoading = isLoading;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
    }
}
