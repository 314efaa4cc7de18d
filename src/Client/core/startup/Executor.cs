using AudioModule;
using ConditionsModule;
using ExceptionsModule;
using ObjectsInteractionsModule;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;
using Purchasing;
using QuarnGameBase;
using SaveSystem;
using ScaleTablesModule;
using SpriteAtlasModule;
using SystemUI;
using UIActionsBusModule;
using UIModule;

/// <summary>
/// The component that starts and ends the game, on one object of the first scene with an <see cref="AssemblyScannerHolder"/>. Services
/// start in the order of their registration here, and later ones find earlier ones. After <see cref="LoadPermanent"/> every step waits for
/// an event: the deploy, the first assets, the player's consent.
/// </summary>
public sealed class Executor : Component
{
    private const int MainSpriteAtlas = 1;

    private const int ExpectedLoadTasks = 6;

    [Stored] internal bool useLegacySaveSerializer = false;

    private Context? permanentContext_;
    private FilesManagerModel? filesManagerModel_;
    private Task localData_ = Task.CompletedTask;

    /// <summary>
    /// A callback for galleries and tests, called with "Permanent" when the game has loaded. When set, no consent is asked for and no level
    /// starts.
    /// </summary>
    public Action<Context>? InPlaceOfLevels { get; set; }

    /// <summary>Builds "Permanent", in place of an earlier one, and starts loading the deploy.</summary>
    public void LoadPermanent()
    {
        LoadingStatusChangedEvent.IsLoading = true;
        Context.root.events.Invoke<LoadingStatusChangedEvent>();

        if (permanentContext_ is not null)
        {
            AllowTotalUnload();
            permanentContext_.Dispose();
            Resources.UnloadUnused();
        }

        permanentContext_ = new Context("Permanent", Context.root, new Content());
        var shared = permanentContext_.shared;
        var reportsErrors = !CompileConstants.EDITOR || ErrorReporterDeveloperSettings.reportErrorsInEditor;

        shared.AddAlias<TimeManagerWithOffset, ITimeManager>();
        shared.Add<ExceptionsManager>();
        shared.Add<BasicExceptionsHandler>();
        shared.AddAlias<CameraController, ICameraController>();
        shared.Add<IconsManager>();
        if (reportsErrors && !CompileConstants.RELEASE)
            shared.Add<ExceptionDialogController>();
        if (reportsErrors)
        {
            shared.AddAlias<ExceptionsReporter, IExceptionsReporter>();
            shared.Add<UnhandledErrorReporter>();
            shared.Add<FrameworkExceptionReporter>();
        }

        filesManagerModel_ = shared.Add<FilesManagerModel>();
        shared.Get<EngineTimerManager>();
        shared.Add<EngineUpdateEventController>();

        permanentContext_.events.Subscribe<DeployLoaded>(() => Guard(OnDeployLoaded));

        shared.Add<OnlineChecker>();
        shared.Add<AudioManager>();
        shared.Add<PurchasingController>();
        shared.Add<ActionsBusController>();
        ExecutorAddon.Awake(permanentContext_);
        ConditionsModuleController.Execute(permanentContext_);

        var queue = new TaskQueue { context = permanentContext_, DebugName = "Load deploy" };
        queue.Settings.logTasks = true;
        queue.Add(new AssetsModelStartTask());
        shared.Add<ContentLoaderModel>().Load(queue);
    }

    protected override void Start()
    {
        if (useLegacySaveSerializer)
            SaveSystemController.useLegacySerializer = true;
        if (Resources.LoadText("version") is { } version)
            LogReporterModel.Set("version", VersionUtil.GetThreePartsVersion(version));
        Application.TargetFrameRate = 60;
        Shared.strict = !CompileConstants.RELEASE;

        Context.root = new Context("Eternal", null, null, AssemblyScannerHolder.GetScanner(SceneObject));
        new DeveloperSettingsAssign(Context.root.assemblyScanner).Init();
        if (ZeltroveUtilsDeveloperSettings.singleSceneMode)
            KeepAllObjects();
        Log.InitTargets(GetLogTargets());
        localData_ = LocalData.Initialize();
        FilesLoadingSettings.preferedMode = LoadingMode.Sync;
        Localisation.Init();

        var shared = Context.root.shared;
        shared.Add<EngineUpdateEventController>();
        shared.Add<EngineEventController>();
        shared.Add<GameLoadObserver>().expectedTasks = ExpectedLoadTasks;
        shared.Add<UISystemCanvas>();
        ShowLoadingText(shared.Get<UILoadingScreen>());
        shared.Add<VersionModel>();
        shared.AddAlias<HapticController, IHapticController>();
        PluginLoader.Load(Context.root);

        LoadPermanent();
    }

    protected override void OnDestroy()
    {
        AllowTotalUnload();

        // Absent when the game ends before its first frame.
        Context.root?.Dispose();
        Log.Dispose();
        Resources.UnloadUnused();
        Tween.KillAll();
    }

    private static LogTargetType[] GetLogTargets() =>
        CompileConstants.RELEASE
            ? [LogTargetType.FullConsoleSync]
            : [LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync];

    /// <summary>Shows the loading text at once, and again when the player's language has been read from the local data.</summary>
    private async void ShowLoadingText(UILoadingScreen screen)
    {
        screen.SetLoadingText(Localisation.Get(SystemUI.LangMap.uiLoading));
        await Localisation.FollowStoredLang(localData_);
        if (!screen.context.disposed)
            screen.SetLoadingText(Localisation.Get(SystemUI.LangMap.uiLoading));
    }

    private static void KeepAllObjects()
    {
        var roots = new List<SceneObject>();
        foreach (var scene in Scenes.All)
        {
            scene.GetRoots(roots);
            roots.ForEach(Scenes.Keep);
        }
    }

    private void AllowTotalUnload()
    {
        if (filesManagerModel_ is not null)
            filesManagerModel_.allowTotalUnload = true;
    }

    private void OnDeployLoaded()
    {
        permanentContext_!.shared.Add<ContentLoaderObserver>();
        LoadGame();
    }

    private void LoadGame()
    {
        var context = permanentContext_!;
        var fork = new ForkHelper(context);
        fork.Add(new SpriteAtlasLoadTask(MainSpriteAtlas));
        fork.Add(new SoundsLoadTask());
        fork.Add(new ProductionItemsLoadTask());
        fork.Add(new ScaleTablesLoadTask());
        context.GetSharedObject<FXManager>().Load(fork);

        // Consent and settings are read right after this fork.
        fork.Add(new AwaitTask(localData_));

        // What has loaded at once must not start the game while others still wait for this very event.
        fork.Add(new WaitLoadFramesTask(0));

        foreach (var task in AssemblyScannerUtils.CreateInstances<IGameLoadingTask>(context.assemblyScanner))
            fork.Add(task);
        fork.Finalize(() => Guard(GameLoaded));
        context.AddDisposable(fork);
    }

    private void GameLoaded()
    {
        var shared = permanentContext_!.shared;
        shared.Add<ScenesManager>();
        shared.Add<QuarnCanvasHolder>();
        if (InPlaceOfLevels is not null)
        {
            InPlaceOfLevels(permanentContext_);
            return;
        }

        var consent = shared.Add<GDPRController>();
        if (consent.Accepted)
            StartGameStates();
        else
            consent.SetAcceptCallback(() => Guard(StartGameStates));
    }

    private void Guard(Action step) => permanentContext_!.GetSharedObject<ContentLoaderModel>().Guard(step);

    private void StartGameStates()
    {
        permanentContext_!.shared.Add<MainGameState>();
        permanentContext_.shared.Add<TutorialManager>();
    }
}
