/*
 * Carries a level from loading to play by reacting to the events of other shared objects. When the
 * levels provider reports a loaded level, its buildings, interactive objects, resources and
 * content pack are prepared; when the camera loads, the play layers are hidden. StartGame then
 * shows those layers and starts the quests and the enemy spawning. The phase events switch the HUD
 * through SetHud.
 */
using ObjectsInteractionsModule;
using QuarnBuildingModule;
using QuarnGameUI;
using Uimodule;

namespace QuarnGameBase;

/// <summary>Prepares each loaded level, starts it when the player wants to, and gives each phase its HUD.</summary>
public sealed class QuarnGameStatesManager : SharedObjectWithDisposeFlagCheck
{
    /// <summary>The layers of plots and health bars, which are hidden until the level is started.</summary>
    private readonly int playLayers_ = Layers.Mask("InteractiveObject", "HPBar");

    private UIManager uiManager_ = null!;
    private BuildingsManager buildingsManager_ = null!;
    private QuarnInteractiveObjectsManager interactiveObjectsManager_ = null!;
    private QuarnMoneyManager moneyManager_ = null!;
    private QuarnLevelsProvider levelsProvider_ = null!;
    private QuarnCameraController cameraController_ = null!;
    private QuestManager questManager_ = null!;
    private EnemySpawnManager enemySpawnManager_ = null!;

    /// <summary>
    /// Expects a prepared level, and undoes HidePlayLayers. If the camera does not exist, just the
    /// layer step is skipped; quests and spawning start all the same.
    /// </summary>
    public void StartGame()
    {
        SetHud(QuarnGameUiHudState.StartCoreGameplay);
        cameraController_.Camera.OrNone()?.LayerCullingShow(playLayers_);
        questManager_.ActivateQuests();
        enemySpawnManager_.Setup();
    }

    public void ResetAllResources() => moneyManager_.SpendAllResources();

    protected override void Initialize()
    {
        uiManager_ = GetSharedObject<UIManager>();
        buildingsManager_ = GetSharedObject<BuildingsManager>();
        interactiveObjectsManager_ = GetSharedObject<QuarnInteractiveObjectsManager>();
        moneyManager_ = GetSharedObject<QuarnMoneyManager>();
        levelsProvider_ = GetSharedObject<QuarnLevelsProvider>();
        cameraController_ = GetSharedObject<QuarnCameraController>();
        questManager_ = GetSharedObject<QuestManager>();
        enemySpawnManager_ = GetSharedObject<EnemySpawnManager>();

        Subscribe(context.events.Subscribe<BuildingPhaseStartedGlobalEvent>(() => SetHud(QuarnGameUiHudState.BuildingPhase)));
        Subscribe(context.events.Subscribe<DefencePhaseStartedGlobalEvent>(() => SetHud(QuarnGameUiHudState.DefencePhase)));
        Subscribe(() => levelsProvider_.OnLevelLoaded += PrepareLevel, () => levelsProvider_.OnLevelLoaded -= PrepareLevel);
        Subscribe(() => cameraController_.CameraLoaded += HidePlayLayers, () => cameraController_.CameraLoaded -= HidePlayLayers);
    }

    private void SetHud(int state) => uiManager_.UpdateHud(state, HudLayer.ByGameMode);

    private void PrepareLevel()
    {
        buildingsManager_.LoadAllBuildings();
        interactiveObjectsManager_.TryLoadAllObjects();
        ResetAllResources();
        // Passes the Order value from the content, not the position in the list: with levels of
        // order 1, 2 and 5, the third passes 5. CurrentLevel is still the level just loaded here;
        // it moves on when the quests are completed.
        GetSharedObject<ContentPacksManager>().TryActivate(levelsProvider_.CurrentLevel.Order);
    }

    private void HidePlayLayers() => cameraController_.Camera.OrNone()?.LayerCullingHide(playLayers_);
}
