/*
 * Starts the game by creating the shared services, opening a child context for the level,
 * announcing the deploy and loading the first scene. Whether the load completes or fails,
 * EndLoading reports that loading is over.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace QuarnGameBase;

[Placeholder("level flow")]
public sealed class MainGameState : SharedObjectWithDisposeFlagCheck
{
    private const string firstPicture = "FirstPicture";

    protected override void Initialize()
    {
        // A service is made where it is first asked for, and these must outlive the level.
        GetSharedObject<InputManager>();
        GetSharedObject<SceneModel>();
        GetSharedObject<RoutineRunner>();

        var level = new Context("Level", context);
        level.shared.Get<EngineTimerManager>();
        level.shared.Add<EngineUpdateEventController>();

        ExecutorAddon.DeployLoadedHandler(context);
        PluginLoader.OnDeployLoaded(context);

        var load = new LoadSceneTask(firstPicture);
        // Attached before Start, so that even a load that ends at once is reported.
        load.Completed += EndLoading;
        load.Failed += EndLoading;
        load.Init(context);
        load.Start();
        AddDisposable(load);
    }

    private void EndLoading(ITask load)
    {
        // Set before the event is raised, so that listeners read the new value.
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
    }
}
