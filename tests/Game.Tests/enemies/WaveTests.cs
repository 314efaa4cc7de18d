/*
 * Plays waves and whole battles in real levels and checks when and where enemies appear, whether
 * they reach a target, and what stays when a level is left. The spawn tests take a row of the
 * content through Wave and hand it to the EnemySpawnManager, or call SpawnMob directly. The battle
 * tests begin with StartBattle, which builds through BuildAll and returns once the fight is on.
 * Content rows are edited in place, so a change holds for the rest of that playthrough.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.Game.Tests.Flow;
using Quarn.Game.Tests.Level;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameBuildingModule;
using QuarnGameContent;
using QuarnGameUI;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Enemies;

public sealed class WaveTests
{
    /// <summary>
    /// Win and Defeat pass through the window at the end of a level, Jump leaves in the middle of
    /// the fight.
    /// </summary>
    public enum Ending { Win, Defeat, Jump }

    /// <summary>
    /// Enemies are expected at delay + n * step for as long as n * step is below length. With 2, 1,
    /// 3 that gives 2, 3 and 4, but not 5, since 3 is not below 3. A step of 0 gives one enemy, a
    /// length of 0 none.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 3, new float[] { 2, 3, 4 })]
    [InlineData(1, 3, 4, new float[] { 1, 4 })]
    [InlineData(0, 2, 3, new float[] { 0, 2 })]
    [InlineData(2, 0, 3, new float[] { 2 })]
    [InlineData(2, 1, 0, new float[0])]
    public void AWaveKeepsItsTimesOnTheGamesClockAcrossAPauseAndASleep(float delay, float step, float length, float[] expected)
    {
        using var game = In(level: 1);
        // The level's own waves would add their times to the list.
        game.Service<EnemySpawnManager>().StopSpawnTimers();
        // One enemy comes and goes before the clock is read and the event is heard, so that a
        // first load neither delays the measured wave nor counts as part of it.
        game.Spawn(new Vector3(0, 0, -15)).Remove();
        var (start, times) = (Time.Elapsed, new List<double>());
        game.Service<QuarnMobsManager>().Enemies.ModifiedEvent += (_, _) => times.Add(Time.Elapsed - start);
        game.Service<EnemySpawnManager>().CreateSpawn(Wave(game, delay, step, length));
        game.Wait(2.5f);
        // The pause falls into the middle of the first wave, after the enemy at 2 and before the
        // one at 3. An enemy that came during it would be noted at about 2.5, because the game's
        // clock stands still.
        Time.Scale = 0;
        game.Wait(6);
        Time.Scale = 1;
        game.Host.Hang(60);
        game.Wait(6);

        // Rounds to the nearest fifth of a second, so a spawn some frames late still matches: 3.07
        // * 5 = 15.35, rounded to 15, gives 3.
        Assert.Equal(expected, times.Select(time => MathF.Round((float)time * 5) / 5));
    }

    [Fact]
    public void EachAttackBringsItsOwnEnemiesWhoAreSeenAtTheirGate()
    {
        using var game = In(level: 1);
        game.SkipToAttack();
        game.Wait(2);
        // The level of an enemy tells the attacks apart here: the first brings level 1, the second
        // level 2.
        Assert.Equal([1], game.Enemies.Select(enemy => enemy.Level));

        game.SkipToAttack();
        game.WaitUntil(() => game.Enemies.Exists(enemy => enemy.Level == 2), seconds: 1);
        var second = game.Enemies.Single(enemy => enemy.Level == 2);
        var gate = Scenes.FindFirst<EnemySpawnersContainer>()!.SpawnersPositions[1].Position;
        // The wait above ends as soon as the enemy is listed, so it can't have walked far from the
        // second gate.
        Assert.InRange(Vector3.Distance(gate, second.Transform!.Position), 0, 1);
        game.Wait(1);
        var plates = new List<MeshRenderer>();
        second.Hierarchy.SceneObject.GetComponentsInChildren(plates);
        Assert.All(plates, plate => Assert.True(plate.Enabled));
    }

    [Fact]
    public void AnEnemysComponentLeadsToItsFigureAndKnowsNoMissingAnchor()
    {
        using var game = In(level: 1);
        game.Spawn(new Vector3(0, 0, -15));
        var hierarchy = Scenes.FindFirst<EnemyMobHierarchy>()!;
        Assert.Same(hierarchy.Transform, hierarchy.GetTransform());
        Assert.Null(hierarchy.GetAnchor("no such anchor"));
    }

    /// <summary>
    /// One number below the range of gates and one above it. The wave would spawn at 0, 1 and 2
    /// seconds, yet the error may come only once.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(99)]
    public void AWaveFromAGateThatIsNotThereGivesOneError(int gate)
    {
        using var game = In(level: 1);
        var wave = Wave(game, delay: 0, step: 1, length: 3);
        wave.SpawnerNumber = gate;
        game.Service<EnemySpawnManager>().CreateSpawn(wave);
        game.Wait(3);
        Assert.Empty(game.Enemies);
        Assert.Single(GameRun.Errors(), $"Not found spawner with number \"{gate}\"");
    }

    [Fact]
    public void AnEnemyThatLoadsWhenItsLevelIsLeftNeverAppears()
    {
        using var game = In(level: 1);
        game.Service<QuarnMobsManager>().SpawnMob(Flanker, Trudge, Vector3.Zero, Vector3.Zero, level: 1, activate: true, roomType: 0, onLoaded: null);
        // SpawnMob returns before the enemy is loaded. The empty list proves that the level is
        // left during the load, which is the case under test.
        Assert.Empty(game.Enemies);
        game.JumpTo(0);
        game.Wait(1);
        Assert.Empty(game.Enemies);
        Assert.Null(Scenes.FindFirst<EnemyMobHierarchy>());
    }

    [Fact]
    public void FiveMinutesInTheOptionsChangeNothingOfAnAttack()
    {
        using var game = AtStartOf(level: 1);
        StartBattle(game);
        var clock = Scenes.FindFirst<DefencePhaseWidgetsHierarchy>()!.TimerLabel;
        game.Click("Settings");
        game.WaitUntil(() => Scenes.Find("Close") != null);
        // Taken only when the options are open, as the battle runs until then.
        var before = State();
        // 3000 steps of 0.1 seconds make the five minutes.
        game.Host.Step(3000, 0.1f);
        Assert.Equal(before, State());

        game.Click("Close");
        var spawned = game.Service<QuarnMobsManager>().Enemies.Count;
        var seconds = game.Service<QuestManager>().CurrentQuest!.ProgressValue;
        // The same values have to move again once the options are closed, or a game that stays
        // frozen would pass. The ranges allow for where in a second the options were opened.
        game.Wait(6);
        Assert.InRange(game.Service<QuarnMobsManager>().Enemies.Count - spawned, 1, 12);
        Assert.InRange(game.Service<QuestManager>().CurrentQuest!.ProgressValue - seconds, 5, 7);
        var quest = game.Service<QuestManager>().CurrentQuest!;
        // The label shows the time left, not the time gone: 125 seconds left read 02:05.
        Assert.Equal(TimeSpan.FromSeconds(quest.CompleteValue - quest.ProgressValue).ToString(@"mm\:ss"), clock.Text);

        // Gives text instead of the objects, since an object kept from before would only be
        // compared with itself. Quest, time left, base, enemies, shots and turret heads each add
        // lines, so a failure names what moved.
        List<string> State() =>
        [
            $"{game.Quest} {game.Service<QuestManager>().CurrentQuest!.ProgressValue} {game.Service<QuarnBuildingPhaseTimeTracker>().TimeLeft}",
            $"{game.Base.CurrentDurability}",
            .. game.Enemies.Select(enemy => $"{enemy.Health} {enemy.Transform!.LocalToWorld}"),
            .. All<Projectile>().Select(shot => $"{shot.Transform.Position}"),
            .. All<BuildingComponent>().SelectMany(building => building.Heads).Select(head => $"{head.Rotation}"),
        ];
    }

    [Theory]
    [InlineData(Ending.Win)]
    [InlineData(Ending.Defeat)]
    [InlineData(Ending.Jump)]
    public void ABattleLeavesNothingBehindAndTheNextOneIsFoughtAgain(Ending ending)
    {
        // The first battle makes the services and pools that stay.
        using var game = AtStartOf(level: 1);
        StartBattle(game);
        Leave();
        var before = Leftovers.Count(game);
        StartBattle(game);
        Leave();

        Assert.Empty(Leftovers.Since(before, game));
        Assert.Equal((0, 0), (game.Service<QuarnMobsManager>().Enemies.Count, All<Projectile>().Count));
        Assert.Empty(GameRun.Errors());

        // Ends the battle in the chosen way and returns to the start of level 1, so that both
        // counts are taken in the same place.
        void Leave()
        {
            var spawned = game.Service<QuarnMobsManager>().Enemies.Count;
            if (ending == Ending.Win)
                game.Win();
            if (ending == Ending.Defeat)
                game.LoseBase();
            if (ending != Ending.Jump)
            {
                game.Wait(3);
                // A decided battle may neither bring nor remove enemies while its last window is
                // open.
                Assert.Equal(spawned, game.Service<QuarnMobsManager>().Enemies.Count);
                game.GoOn();
            }

            // Needed after a win too, which leads on to another level.
            game.JumpTo(1);
            game.Wait(5);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FromEachGateOfEachLevelEachMobOfItReachesATargetAndStrikes(bool withAllBuilt)
    {
        using var game = Shipped();
        game.AcceptTerms();
        game.WaitFor("Play");
        // Turrets without damage can't kill an enemy before it strikes.
        foreach (var grade in game.Permanent.content!.GetMap<QuarnBuildingGradeEntry>().Values)
            grade.Damage = 0;
        for (var level = 0; level < game.LevelCount; level++)
        {
            game.JumpTo(level);
            if (withAllBuilt)
                BuildAll(game);
            // The pit is switched off and moved aside, so that it neither swallows an enemy nor
            // stands in its way.
            game.Pit.SceneObject.SetActive(false);
            game.Pit.Transform.Position = new Vector3(100, 0, 0);

            // The plain enemies have to find their way in each level, whoever is sent there now.
            var plain = game.Permanent.content!.GetMap<QuarnEnemySpawnerSettingsEntry>().Values.Where(wave => wave.Mob.Id is Trudge or Lob);
            // Each pair of mob and enemy is sent once from each gate, however many waves of the
            // level use it. The query is lazy and runs anew for each gate.
            var waves = game.Service<QuarnLevelsProvider>().CurrentLevel.QuarnEnemySpawnerSettings.Concat(plain).DistinctBy(wave => (wave.Mob.Id, wave.Enemy.Id));
            var onTheirWay = new HashSet<EnemyMobModel>();
            foreach (var gate in Scenes.FindFirst<EnemySpawnersContainer>()!.SpawnersPositions)
            {
                foreach (var wave in waves)
                    game.Service<QuarnMobsManager>().SpawnMob(
                        wave.Mob.Id, wave.Enemy.Id, gate.Position, Vector3.Zero, wave.EnemyLevel, activate: true, roomType: 0, Watch);
            }

            game.Wait(1);
            // Without this check the test would pass if no enemy had loaded, as the set would be
            // empty from the start.
            Assert.NotEmpty(onTheirWay);
            // Set only now, because the enemies exist only after their load. It keeps the base
            // standing until the slowest has struck.
            game.Enemies.ForEach(enemy => enemy.Damage = 0);
            game.Host.StepUntil(() => onTheirWay.Count == 0, maxFrames: 45 * 60);
            Assert.Empty(onTheirWay.Select(enemy => $"{game.Level}: mob {enemy.MobViewController!.MobEntry!.Id} at {enemy.Transform!.Position}"));

            // Called when an enemy has loaded. It stays in the set until its animator starts
            // "hit", which counts as the strike; later strikes find nothing to remove.
            void Watch(EnemyMobModel enemy)
            {
                onTheirWay.Add(enemy);
                enemy.MobViewController!.View!.AnimatorController.AnimationStarted += request =>
                {
                    if (request.stateName == "hit")
                        onTheirWay.Remove(enemy);
                };
            }
        }

        Assert.Empty(GameRun.Errors());
    }

    /// <summary>
    /// Edits and returns the content's own row, not a copy, so a second call in the same
    /// playthrough would change the first wave as well.
    /// </summary>
    private static QuarnEnemySpawnerSettingsEntry Wave(Playthrough game, float delay, float step, float length)
    {
        var wave = game.Permanent.content!.GetMap<QuarnEnemySpawnerSettingsEntry>().Values.First(wave => wave.Mob.Id == Trudge);
        (wave.DelayBeforeSpawn, wave.SpawnTimeStep, wave.SpawnTime) = (delay, step, length);
        return wave;
    }

    /// <summary>Builds everything, starts the first attack, and waits until an enemy is hurt and a shot is in the air.</summary>
    private static void StartBattle(Playthrough game)
    {
        // Enemies may halt at a building that stands far from the turrets.
        foreach (var grade in game.Permanent.content!.GetMap<QuarnBuildingGradeEntry>().Values.Where(grade => grade.Range > 0))
            grade.Range = 99;
        game.Click("Play");
        BuildAll(game);
        game.SkipToAttack();
        // Both have to hold in the same frame, so that the level is left or paused with a wounded
        // enemy and a flying shot in it.
        game.WaitUntil(() => game.Enemies.Exists(enemy => enemy.Health < enemy.MaxHealth) && All<Projectile>().Count > 0);
    }

    /// <summary>
    /// Upgrades each building once. The list is complete before the loop starts, so an upgrade may
    /// change the scene meanwhile.
    /// </summary>
    private static void BuildAll(Playthrough game)
    {
        foreach (var building in All<BuildingComponent>())
            game.Service<BuildingsManager>().UpgradeBuilding(building.SceneObject.Name, building.EntryId);
    }

    private static List<T> All<T>() where T : Component
    {
        var found = new List<T>();
        Scenes.FindAll(found);
        return found;
    }
}
