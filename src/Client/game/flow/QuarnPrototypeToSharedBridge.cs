using QuarnGameUI;
using Uimodule;

namespace QuarnGameBase;

/// <summary>Knows the pit and the base of the loaded level, and turns the level's end into the result window.</summary>
public sealed class QuarnPrototypeToSharedBridge : SharedObjectWithDisposeFlagCheck
{
    private WindowsManager windowsManager_ = null!;
    private UIManager uiManager_ = null!;
    private QuarnPlayerModule quarnPlayerModule_ = null!;
    private EnemySpawnManager enemySpawnModule_ = null!;
    private QuestManager questManager_ = null!;
    private GamePause pause_ = null!;
    private PlayerQuarn? playerQuarn_;
    private PlayerBase? playerBase_;

    /// <summary>The current level's pit; null between levels.</summary>
    public PlayerQuarn? PlayerQuarn => InLevel(playerQuarn_);

    /// <summary>The current level's base; null between levels.</summary>
    public PlayerBase? PlayerBase => InLevel(playerBase_);

    /// <summary>True when the last level was lost.</summary>
    public bool IsDefeat { get; private set; }

    /// <summary>True from a win or a defeat until the next level has loaded.</summary>
    public bool HasLevelEnded { get; private set; }

    public void ShowDefeatWindow() => EndLevel(isDefeat: true);

    public void ShowWinWindow() => EndLevel(isDefeat: false);

    protected override void Initialize()
    {
        windowsManager_ = GetSharedObject<WindowsManager>();
        uiManager_ = GetSharedObject<UIManager>();
        quarnPlayerModule_ = GetSharedObject<QuarnPlayerModule>();
        enemySpawnModule_ = GetSharedObject<EnemySpawnManager>();
        questManager_ = GetSharedObject<QuestManager>();
        pause_ = GetSharedObject<GamePause>();
        GetSharedObject<PlayerBaseModule>();

        Subscribe(context.events.Subscribe<AllQuestCompletedEvent>(ShowWinWindow));
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, OnSceneLoaded, SceneLoadedOrder.Pit);
        AddDisposable(StopWatchingBase);
    }

    /// <summary>Returns the component only while its scene is loaded: a scene that is being unloaded still has its objects for a frame or two.</summary>
    private static T? InLevel<T>(T? component) where T : Component =>
        component.Exists() && component.SceneObject.Scene.IsLoaded ? component : null;

    private void OnSceneLoaded()
    {
        // A level that was left through the developer menu has not ended.
        StopWatchingBase();
        questManager_.Abort();
        HasLevelEnded = false;

        playerQuarn_ = Scenes.FindFirst<PlayerQuarn>();
        playerBase_ = Scenes.FindFirst<PlayerBase>();
        if (!playerQuarn_.Exists() || !playerBase_.Exists())
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "Level lacks its pit or its base", this, Scenes.Active.Name);

        quarnPlayerModule_.SetupPlayerOnSceneLoad();
        playerBase_.OrNone()?.OnBaseDestroyed += OnBaseDestroyed;
    }

    private void StopWatchingBase() => playerBase_.OrNone()?.OnBaseDestroyed -= OnBaseDestroyed;

    private void OnBaseDestroyed()
    {
        // A quest that is completed in this frame would win the lost level.
        questManager_.Abort();
        ShowDefeatWindow();
    }

    private void EndLevel(bool isDefeat)
    {
        StopWatchingBase();
        (HasLevelEnded, IsDefeat) = (true, isDefeat);

        // The rest of this frame still runs, with its blows and shots.
        playerBase_.OrNone()?.IsInvulnerable = true;
        enemySpawnModule_.StopSpawnTimers();
        pause_.Stop();
        GetSharedObject<FXManager>().Clear();
        if (!isDefeat)
            BattleEffects.PlayVictory(context, PlayerQuarn);
        uiManager_.Clear(HudLayer.ByGameMode);
        windowsManager_.OpenWindow(QuarnGameUiWindows.WinDefeatWindow, force: true);
    }
}
