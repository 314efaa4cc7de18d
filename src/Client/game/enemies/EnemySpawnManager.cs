using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using QuarnGameBase;
using QuarnGameContent;

/// <summary>Spawns the enemy waves of a level. Each spawner row becomes three timers, which stand still while the game is paused.</summary>
public sealed class EnemySpawnManager : SharedObjectWithDisposeFlagCheck
{
    private readonly List<EngineTimer> spawnTimers_ = [];
    private EngineTimerManager timerManager_ = null!;
    private QuarnMobsManager quarnMobsManager_ = null!;
    private QuarnLevelsProvider quarnLevelsProvider_ = null!;

    /// <summary>The level's spawn points, set from <see cref="Setup"/> until the level is left. No wave starts without it.</summary>
    private EnemySpawnersContainer? container_;

    /// <summary>The parent of all enemies. It is destroyed with its level's scene.</summary>
    private Transform? enemyContainer_;

    /// <summary>Begins the waves that come with the start of the level.</summary>
    public void Setup()
    {
        if (!enemyContainer_.Exists())
            enemyContainer_ = new SceneObject("EnemyContainer").Transform;
        container_ = Scenes.FindFirst<EnemySpawnersContainer>();
        StopSpawnTimers();
        CreateSpawns(row => row.StartQuestId <= 0);
    }

    public void StopSpawnTimers()
    {
        spawnTimers_.ForEach(timer => timer.Stop());
        spawnTimers_.Clear();
    }

    /// <summary>Begins the waves of the quest that has just been activated.</summary>
    public void CreateSpawnWithQuest() => CreateSpawns(row => row.StartQuestId == QuestActivatedGlobalEvent.QuestId);

    /// <summary>Begins one wave.</summary>
    public void CreateSpawn(QuarnEnemySpawnerSettingsEntry row)
    {
        if (SetupSpawn(row) is { } group)
            spawnTimers_.AddRange([group.SpawnTimer, group.DelayTimer, group.EndTimer]);
    }

    protected override void Initialize()
    {
        timerManager_ = GetSharedObject<EngineTimerManager>();
        quarnMobsManager_ = GetSharedObject<QuarnMobsManager>();
        quarnLevelsProvider_ = GetSharedObject<QuarnLevelsProvider>();
        Subscribe(context.events.Subscribe<QuestActivatedGlobalEvent>(CreateSpawnWithQuest));
        Subscribe(() => quarnLevelsProvider_.LevelLeft += ForgetLevel, () => quarnLevelsProvider_.LevelLeft -= ForgetLevel);
        Subscribe(GetSharedObject<ScenesManager>().OnSceneLoaded, WarmUpMobs, SceneLoadedOrder.Mobs);
    }

    private void WarmUpMobs()
    {
        foreach (var mob in quarnLevelsProvider_.CurrentLevel.QuarnEnemySpawnerSettings.Select(row => row.Mob.Entry).OfType<QuarnMobsEntry>().Distinct())
            quarnMobsManager_.WarmUp(mob);
    }

    private void ForgetLevel()
    {
        StopSpawnTimers();
        container_ = null;
    }

    private void CreateSpawns(Func<QuarnEnemySpawnerSettingsEntry, bool> startsNow)
    {
        foreach (var row in quarnLevelsProvider_.CurrentLevel.QuarnEnemySpawnerSettings)
        {
            if (startsNow(row))
                CreateSpawn(row);
        }
    }

    private SpawnTimerGroup? SetupSpawn(QuarnEnemySpawnerSettingsEntry row)
    {
        if (!container_.Exists())
            return null;
        if (row.SpawnerNumber < 0 || row.SpawnerNumber >= container_.SpawnersPositions.Length)
        {
            EngineConsole.Error($"Not found spawner with number \"{row.SpawnerNumber}\"");
            return null;
        }

        // The first period has length 0, so that the timer is due as soon as it is enabled.
        var spawnTimer = CreateTimer(0, enable: false, () => Spawn(row)).SetRepeatable(row.SpawnTimeStep > 0);
        spawnTimer.duration = row.SpawnTimeStep;

        // Newer timers are ticked first: within one frame the end comes before the delay, and the delay before the spawn.
        var delayTimer = CreateTimer(row.DelayBeforeSpawn, enable: true, () => spawnTimer.enable = true);
        var endTimer = CreateTimer(row.DelayBeforeSpawn + row.SpawnTime, enable: true, spawnTimer.Stop);
        return new SpawnTimerGroup(spawnTimer, delayTimer, endTimer);
    }

    private EngineTimer CreateTimer(float seconds, bool enable, Action completed)
    {
        var timer = timerManager_.SetTimer(seconds, enable).Subscribe(completed);
        timer.TimeMode = TimeMode.ScaledTime;
        return timer;
    }

    private void Spawn(QuarnEnemySpawnerSettingsEntry row)
    {
        var direction = Vector3Utils.Direction(Vector3.Zero, RandomSource.Global.InsideUnitSphere());
        if (!container_.Exists())
            return;
        var offset = direction with { Y = 0 } * RandomSource.Global.Range(0, row.SpawnRadius);
        var position = container_.SpawnersPositions[row.SpawnerNumber].Position + offset;
        quarnMobsManager_.SpawnMob(row.Mob.Id, row.Enemy.Id, position, Vector3.Zero, row.EnemyLevel, activate: false, roomType: 0, Admit);
    }

    private void Admit(EnemyMobModel enemy)
    {
        quarnMobsManager_.SetMobActive(enemy.MobId, true);
        enemy.Hierarchy.Transform.SetParent(enemyContainer_.OrNone(), keepWorld: true);
        BattleEffects.PlayArrival(context, enemy.Hierarchy.Transform);
    }

    private sealed record SpawnTimerGroup(EngineTimer SpawnTimer, EngineTimer DelayTimer, EngineTimer EndTimer);
}
