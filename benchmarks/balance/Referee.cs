/*
 * Plays one level from the start window to its end and writes what happened into the given
 * LevelResult. The static Play brings up a host, clicks through to the level and only then creates
 * the Referee, whose fields look up the services and buildings of the loaded level. From there the
 * player's script and the host advance in turn, and Watch looks at the game after each frame,
 * comparing it with what the Referee remembers of enemies and the quest. Close adds the figures
 * that are only known at the end.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.Game;
using Quarn.Game.Scripting;
using QuarnBuildingModule;
using QuarnGameBase;

namespace Quarn.Benchmarks.Balance;

/// <summary>Lets a scripted player play one level of the real game, headless, and keeps the score.</summary>
internal sealed class Referee(LevelResult result)
{
    private const float IdleSeconds = 3;

    /// <summary>An enemy that stays inside a circle of this radius stands still.</summary>
    private const float StandingRadius = 0.2f;

    /// <summary>So near to the rim, an enemy may be waiting for the pit to leave.</summary>
    private const float NearThePit = 4;

    /// <summary>
    /// Enemies seen alive and not yet counted as killed, with the place and time from which
    /// standing still is reckoned.
    /// </summary>
    private readonly Dictionary<EnemyMobModel, (Vector2 Place, double Since)> living = [];
    private readonly HashSet<EnemyMobModel> idle = [];
    /// <summary>
    /// Turrets already counted, so that one is judged only by the first attack it stood in.
    /// </summary>
    private readonly HashSet<BuildingController> triedTurrets = [];
    /// <summary>
    /// These fields are read once, at construction, so a Referee belongs to one loaded level and
    /// must not be created before it.
    /// </summary>
    private readonly QuarnMobsManager mobs = Running.Service<QuarnMobsManager>();
    private readonly QuestManager quests = Running.Service<QuestManager>();
    private readonly PlayerQuarn pit = Running.Pit;
    private readonly PlayerBase home = Running.Base;
    private readonly BuildingController[] buildings = [.. Running.All<BuildingComponent>().Select(ControllerOf)];
    private Quest? quest;
    private double? firstEnemy;

    /// <summary>Fills in the result.</summary>
    public static void Play(LevelResult result, int framesPerSecond)
    {
        // The window decides which enemies are seen, so the seeds take turns with both shapes.
        (int width, int height) = result.Seed % 2 == 1 ? (720, 1280) : (1600, 900);
        using var host = new HeadlessHost(GameSetup.Options with { Seed = result.Seed, Width = width, Height = height });
        var player = new ScriptedPlayer(host.Input);
        Do(player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play")));
        // Kept to tell the new level's pit from this one: the wait below ends when this one is
        // gone and another exists.
        PlayerQuarn firstPit = Running.Pit;
        Running.Service<QuarnLevelsProvider>().LoadQuarnLevel(result.Level);
        Do(ScriptedPlayer.WaitUntil(() => !firstPit.Exists() && Running.Service<QuarnPrototypeToSharedBridge>().PlayerQuarn.Exists(), "the level").Concat(player.Click("Play")));

        var referee = new Referee(result);
        // The script ends by itself or after 300 seconds of play, whichever comes first.
        Do(ScriptedPlayer.For(BalanceMeasurement.LongestLevelSeconds, player.Play(result.Player)), referee.Watch);
        referee.Close();

        // Runs a script to its end, one host step for each frame it yields. The step has a fixed
        // length, so 300 seconds at 60 frames a second are 18,000 steps, however fast the machine
        // is.
        void Do(IEnumerable<Frame> step, Action? afterEachFrame = null)
        {
            foreach (Frame _ in step)
            {
                host.Step(seconds: 1f / framesPerSecond);
                afterEachFrame?.Invoke();
            }
        }
    }

    private static BuildingController ControllerOf(BuildingComponent component) =>
        Running.Service<BuildingsManager>().TryGetRoom(component.SceneObject.Name, out var building) ? building : throw new InvalidOperationException();

    private void Watch()
    {
        // On the first frame quest is still null, and EndQuest does nothing.
        if (quest != quests.CurrentQuest)
        {
            EndQuest();
            quest = quests.CurrentQuest;
        }

        // Keeps the highest amount seen, so a later drop does not lower the result.
        result.Coins = Math.Max(result.Coins, Running.Service<QuarnMoneyManager>().RewardAmount);
        foreach (EnemyMobModel enemy in mobs.Enemies.Values)
        {
            // A dead enemy may stay in the list for more frames. Remove succeeds only once, so its
            // death counts once.
            if (enemy.IsAlive)
                WatchLiving(enemy);
            else if (living.Remove(enemy))
                CountKill(enemy);
        }
    }

    private void CountKill(EnemyMobModel enemy)
    {
        // Being held by the pit at death makes it the pit's kill; any other death is put down to
        // turrets.
        if (enemy.IsGrabed)
            result.KillsByPit++;
        else
            result.KillsByTurrets++;
    }

    private void WatchLiving(EnemyMobModel enemy)
    {
        firstEnemy ??= Time.UnscaledElapsed;
        Vector2 place = Running.OnFloor(enemy.Hierarchy);
        // For a new enemy, last is only a default value; the tests below check isNew before they
        // use it.
        bool isNew = !living.TryGetValue(enemy, out var last);
        // Judged once, against the pit's level at the moment the enemy is first seen.
        if (isNew && enemy.Level > pit.Level)
            result.TooStrong++;

        Vector3 position = enemy.Hierarchy.Transform.Position;
        bool isInRange = enemy.Target is { IsAlive: true } target && Vector3.Distance(position, target.GetTransform(position).Position) < enemy.AttackDistance;
        // The distance is taken from the pit's centre: with a scale of 2, an enemy within 6 counts
        // as waiting.
        bool isNearThePit = Vector2.Distance(place, Running.OnFloor(pit)) < pit.QuarnScale + NearThePit;
        // Having a target in reach, being near the pit or leaving the circle restarts the clock.
        // The distance is from the stored place, not from the last frame, so a slow walker gets
        // out too: at 0.05 a frame, on the fifth.
        if (isNew || isInRange || isNearThePit || Vector2.Distance(place, last.Place) > StandingRadius)
            living[enemy] = (place, Time.UnscaledElapsed);
        else if (Time.UnscaledElapsed - last.Since > IdleSeconds && idle.Add(enemy))
            result.Course += $"[idle at {place}] ";
    }

    private void EndQuest()
    {
        if (quest == null)
            return;
        // One character for a building of grade 0 to 9: "2.x" means one of grade 2 standing, one
        // not built and one destroyed.
        string grades = string.Concat(buildings.Select(building => building.Grade == 0 ? "." : building.IsAlive ? $"{building.Grade}" : "x"));
        int things = Running.All<ResourceItem>().Count;
        result.Course += $"| {quest.QuestID}: base {home.CurrentDurability} pit {pit.Level} {grades} enemies {living.Count} things {things} ";
        // Only the quests of this type are attacks that the base and the turrets can outlast.
        if (quest is not DefenceBaseQuest)
            return;
        result.OutlastsFirstAttack |= home.IsAlive;
        // Add stands last and changes the set while filtering: a building that fails the pattern
        // is not marked and can still count after a later attack. The query must be enumerated
        // only once.
        foreach (BuildingController turret in buildings.Where(building => building is { IsComplex: false, Grade: > 0 } && triedTurrets.Add(building)))
        {
            result.TurretsTried++;
            result.TurretsLasted += turret.IsAlive ? 1 : 0;
        }
    }

    private void Close()
    {
        result.Name = pit.SceneObject.Scene.Name;
        (result.IsWon, result.IsLost) = (Running.IsWon, !home.IsAlive);
        // The subtraction binds before ??, so the difference is null, and the result 0, when no
        // enemy ever came.
        result.Seconds = (float)(Time.UnscaledElapsed - firstEnemy ?? 0);
        (result.BaseLeft, result.IdleEnemies) = (home.CurrentDurability, idle.Count);
    }
}
