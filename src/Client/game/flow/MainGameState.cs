using AbTestsSharedModule;
using ConditionsModule;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SaveSystem;
using SharedModel;
using SharedModelBase;

namespace QuarnGameBase;

/// <summary>Loads the player's state, and then the level.</summary>
[Placeholder("level flow")]
public sealed class MainGameState : SharedObjectWithDisposeFlagCheck
{
    private const string firstPicture = "FirstPicture";

    private SaveSystemController saveSystemController_ = null!;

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
    }

    private void HandleDataLoaded()
    {
        saveSystemController_.OnDataLoaded -= HandleDataLoaded;
        var level = new Context("Level", context);
        level.shared.Get<EngineTimerManager>();
        level.shared.Add<EngineUpdateEventController>();

        ExecutorAddon.DeployLoadedHandler(context);
        PluginLoader.OnDeployLoaded(context);
        AbTestsController.Init(context);
        var deploy = VersionUtil.StringToInt(GetSharedObject<VersionModel>().deployVersion);
        GetSharedObject<ISharedCommandsManager>().Add(new SetVersionsCommand(deploy, 0));

        var load = new LoadSceneTask(firstPicture);
        load.Completed += EndLoading;
        load.Failed += EndLoading;
        load.Init(context);
        load.Start();
        AddDisposable(load);
    }

    private void EndLoading(ITask load)
    {
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
    }
}
