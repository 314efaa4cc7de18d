using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.Game.Scripting;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameContent;

namespace Quarn.Benchmarks.Battle;

/// <summary>The steps that take the running game to its heaviest moment: the last level, everything built, 50 living enemies and 100 dead ones.</summary>
internal sealed class FullWave(ScriptedPlayer player)
{
    private const int Living = 50;
    private const int Dead = 100;
    private const int Grades = 3;

    /// <summary>Until all of them attack.</summary>
    private const float ApproachSeconds = 6;
    private const float SpawnRadius = 4;

    private static QuarnMobsManager Mobs => Running.Service<QuarnMobsManager>();

    private static QuarnLevelsProvider Levels => Running.Service<QuarnLevelsProvider>();

    public static QuarnEnemySpawnerSettingsEntry[] Waves => [.. Levels.CurrentLevel.QuarnEnemySpawnerSettings];

    /// <summary>An enemy of this wave, near one of the buildings that shoot, so that all of them get something to fire at.</summary>
    /// <param name="number">Chooses the building.</param>
    public static void Spawn(QuarnEnemySpawnerSettingsEntry wave, int number, Action<EnemyMobModel>? loaded = null)
    {
        var turrets = Running.All<BuildingComponent>().FindAll(building => !building.IsComplex);
        var (sin, cos) = MathF.SinCos(RandomSource.Global.Range(0, MathF.Tau));
        var place = turrets[number % turrets.Count].Transform.Position + new Vector3(sin, 0, cos) * SpawnRadius;
        SpawnAt(wave, place, loaded);
    }

    public static void SpawnAt(QuarnEnemySpawnerSettingsEntry wave, Vector3 place, Action<EnemyMobModel>? loaded = null)
    {
        Mobs.SpawnMob(wave.Mob.Id, wave.Enemy.Id, place, Vector3.Zero, wave.EnemyLevel, activate: true, roomType: 0, enemy =>
        {
            BattleEffects.PlayArrival(enemy.Context, enemy.Hierarchy.Transform);
            loaded?.Invoke(enemy);
        });
    }

    public IEnumerable<Frame> StartGame() => player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play"));

    /// <summary>Loads the last level and builds everything. Its quests are dropped, so that it neither ends nor sends waves of its own.</summary>
    public IEnumerable<Frame> EnterLastLevel()
    {
        var before = Running.Pit;
        Levels.LoadQuarnLevel(Levels.context.content!.GetMap<QuarnLevelsEntry>().Values.Count(level => level.IsActiveBool) - 1);
        foreach (var frame in ScriptedPlayer.WaitUntil(() => !before.Exists() && Running.Service<QuarnPrototypeToSharedBridge>().PlayerQuarn.Exists(), "the next level").Concat(player.Click("Play")))
            yield return frame;
        Running.Service<QuestManager>().Abort();
        Running.Service<EnemySpawnManager>().StopSpawnTimers();
        foreach (var building in Running.All<BuildingComponent>())
        {
            var manager = Running.Service<BuildingsManager>();
            while (manager.TryGetRoom(building.SceneObject.Name, out var built) && built.Grade < Math.Min(Grades, building.GradesObjects.Length))
                manager.UpgradeBuilding(built.Name, built.EntryId);
        }
    }

    /// <summary>Sends the enemies. They outlast all shots and their blows do next to no harm, so the battle goes on for as long as it is measured.</summary>
    public static IEnumerable<Frame> Attack()
    {
        var waves = Waves;
        for (int i = 0; i < Dead + Living; i++)
        {
            EnemyMobModel? enemy = null;
            Spawn(waves[i % waves.Length], i, loaded => enemy = loaded);
            foreach (var frame in ScriptedPlayer.WaitUntil(() => enemy != null, "an enemy").Concat(ScriptedPlayer.Wait(i < Dead ? 0.01f : 0.1f)))
                yield return frame;
            if (i < Dead)
                enemy!.Remove();
            else
                enemy!.SetupOnScene(Harmless(enemy));
        }

        foreach (var frame in ScriptedPlayer.Wait(ApproachSeconds))
            yield return frame;
    }

    private static QuarnEnemyParametersEntry Harmless(EnemyMobModel enemy) => new()
    {
        Health = 1_000_000,
        EnemyLevel = enemy.Level,
        AttackDelay = enemy.AttackDelay,
        AttackDistance = enemy.AttackDistance,
        Size = enemy.Hierarchy.Transform.LocalScale.X,
    };
}
