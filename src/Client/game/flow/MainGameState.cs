using AbTestsSharedModule;
using AudioModule;
using Conditions;
using ConditionsModule;
using ObjectsInteractionsModule;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using QuarnGameUI;
using SaveSystem;
using SharedModel;
using SharedModelBase;
using Shop;
using Uimodule;
using UIModule;

namespace QuarnGameBase;

/// <summary>Starts the game proper: loads the player's state and the first level, and opens the start window over it.</summary>
public sealed class MainGameState : SharedObjectWithDisposeFlagCheck
{
    private Context? levelContext_;
    private SaveSystemController saveSystemController_ = null!;
    private UIManager uiManager_ = null!;

    public void Add(UIElementController element) => uiManager_.RegisterElement(element);

    /// <summary>Creates a controller for the hierarchy and registers it. Returns null without a hierarchy.</summary>
    public T? Add<T>(Component? hierarchy) where T : UIElementController
    {
        if (!hierarchy.Exists())
            return null;
        var element = (T)Activator.CreateInstance(typeof(T), hierarchy)!;
        Add(element);
        return element;
    }

    protected override void Initialize()
    {
        // A service is made where it is first asked for, and these must outlive the level.
        GetSharedObject<InputManager>();
        GetSharedObject<SceneModel>();
        GetSharedObject<RoutineRunner>();

        saveSystemController_ = GetSharedObject<SaveSystemController>();
        saveSystemController_.OnDataLoaded += HandleDataLoaded;
        _ = saveSystemController_.Load();
        ConditionsModuleController.Execute(context);
        context.shared.Add<UISoundsBridge>();
        context.shared.Add<LevelMusic>();
    }

    private void HandleDataLoaded()
    {
        saveSystemController_.OnDataLoaded -= HandleDataLoaded;
        GetSharedObject<ContentLoaderModel>().Guard(StartFirstLevel);
    }

    private void StartFirstLevel()
    {
        levelContext_?.Dispose();
        levelContext_ = new Context("Level", context);
        levelContext_.shared.Get<EngineTimerManager>();
        levelContext_.shared.Add<EngineUpdateEventController>();

        GetSharedObject<QuarnGameStatesManager>();
        GetSharedObject<QuestManager>();
        ExecutorAddon.DeployLoadedHandler(context);
        PluginLoader.OnDeployLoaded(context);
        AbTestsController.Init(context);
        GetSharedObject<ConditionsTrackersController>().Start();
        var deploy = VersionUtil.StringToInt(GetSharedObject<VersionModel>().deployVersion);
        GetSharedObject<ISharedCommandsManager>().Add(new SetVersionsCommand(deploy, 0));

        GetSharedObject<QuarnLevelsProvider>().LoadLevel(() => GetSharedObject<ContentLoaderModel>().Guard(HandleFirstSceneLoaded));
    }

    private void HandleFirstSceneLoaded()
    {
        RegisterLevelInterface();
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
        var windows = GetSharedObject<WindowsManager>();
        windows.OpenWindow(QuarnGameUiWindows.StartWindow, force: true);

        // Without a window there is no button.
        if (windows.CurrentWindow == 0 && GetSharedObject<ContentLoaderModel>().TryRestartWithOtherDeploy())
            return;
        GetSharedObject<AudioManager>().StopAmbient();
        context.events.Invoke<GameLoadedGlobalEvent>();
    }

    private void RegisterLevelInterface()
    {
        uiManager_ = GetSharedObject<UIManager>();
        if (Scenes.FindFirst<MainUIHierarchy>(includeInactive: true) is not { } root)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, "No scene holds the root of the interface", this);
            return;
        }

        foreach (var initializer in AssemblyScannerUtils.CreateInstances<IUIInitializer>(context.assemblyScanner))
            Guard(initializer.GetType(), () => Register(initializer, root));
        Guard(typeof(UIFlyingIconsController), () => Add<UIFlyingIconsController>(root.FlyingIcons));

        // In this order, so that the thanks lie over the shop.
        Guard(typeof(UIShopWindow), () => Add<UIShopWindow>(CanvasUtils.AddWidget<UIShopHierarchy>(context, WidgetLayer.TopWindow, false)));
        Guard(typeof(UIPurchaseCompleteWindow), () => Add<UIPurchaseCompleteWindow>(CanvasUtils.AddWidget<UIPurchaseCompleteHierarchy>(context, WidgetLayer.TopWindow, false)));
    }

    private void Register(IUIInitializer initializer, MainUIHierarchy root)
    {
        if (initializer.TryInitializeHierarchy(levelContext_!, root.Transform) && initializer is UIElementController element)
            Add(element);
    }

    /// <summary>Runs a widget's set-up and reports any exception: the level can be played without that widget.</summary>
    private void Guard(Type widget, Action setUp)
    {
        try
        {
            setUp();
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, $"{widget.Name} cannot be set up", this, null, exception);
        }
    }

    /// <summary>Raised once per run, when the first level and its UI have loaded.</summary>
    public sealed class GameLoadedGlobalEvent : GlobalEvent;
}
