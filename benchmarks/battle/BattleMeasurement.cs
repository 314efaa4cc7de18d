/*
 * Times a full wave of enemies in the real game, once drawn in a window and once headless. Both
 * runs are scripts made of frame sequences: the host does one frame whenever a sequence yields, so
 * code before and after a yield brackets the work of a frame. InTurn strings the steps together,
 * and they depend on their order, since they share the running level and the static developer
 * switches. The window run reports frame times and first-time hitches; the headless one adds
 * garbage, single calls and memory over many levels.
 */
using System.Diagnostics;
using System.Numerics;
using Quarn.Game;
using Quarn.Game.Scripting;
using QuarnBuildingModule;
using QuarnGameBase;

namespace Quarn.Benchmarks.Battle;

/// <summary>
/// What a battle costs: first in a window of 720x1280, then without drawing. The argument "headless" leaves the window out.
/// Without a display: SDL_VIDEO_DRIVER=offscreen.
/// </summary>
internal static class BattleMeasurement
{
    private const float MeasuredSeconds = 20;
    private const int Repeats = 200;

    public static int Run(string[] arguments)
    {
        string folder = Directory.CreateTempSubdirectory("quarn-battle-").FullName;
        var options = GameSetup.Options with { Seed = 7, Width = 720, Height = 1280 };
        // Only this one argument, alone, skips the window. Window and enumerator are disposed at
        // the end of this block, before the headless host is created.
        if (arguments is not ["headless"])
        {
            using var window = new WindowHost(options with { DataFolder = Path.Combine(folder, "window") });
            using var play = InWindow(new FullWave(new ScriptedPlayer(window.Input))).GetEnumerator();
            // Advances the script by one yield after each drawn frame. The result of MoveNext is
            // ignored, so the script's last step has to call Application.Quit.
            window.Run(afterEachFrame: () => play.MoveNext());
        }

        // Its own data folder, so that it does not start from what the player in the window has
        // saved.
        using (var host = new HeadlessHost(options with { DataFolder = Path.Combine(folder, "headless") }))
        {
            foreach (var _ in WithoutDrawing(new FullWave(new ScriptedPlayer(host.Input))))
                host.Step();
        }

        Directory.Delete(folder, recursive: true);
        return 0;
    }

    /// <summary>
    /// The frame rate limit is lifted before anything is timed, or waiting for the next frame would
    /// count as its cost.
    /// </summary>
    private static IEnumerable<Frame> InWindow(FullWave wave) => InTurn(
        wave.StartGame,
        wave.EnterLastLevel,
        () => Do(() => Application.TargetFrameRate = int.MaxValue),
        () => ScriptedPlayer.Wait(3),
        FirstOfEverything,
        FullWave.Attack,
        () => TimeFrames("a frame of the full wave (goal: 16.7 and 25 ms)"),
        () => Do(() => Application.Quit()));

    /// <summary>
    /// The timing comes before SettledFrames, which switches attacks off. SingleEvents needs an
    /// enemy still alive, and MemoryOverLevels, which leaves the level, comes last and switches
    /// attacks on again.
    /// </summary>
    private static IEnumerable<Frame> WithoutDrawing(FullWave wave) => InTurn(
        wave.StartGame,
        wave.EnterLastLevel,
        FullWave.Attack,
        () => TimeFrames("the same without drawing (goal: 2 ms)"),
        () => SettledFrames("first"),
        () => SettledFrames("second"),
        SingleEvents,
        () => MemoryOverLevels(wave));

    /// <summary>Each step is only called when the one before it has ended, so it can look at the game as it is then.</summary>
    private static IEnumerable<Frame> InTurn(params Func<IEnumerable<Frame>>[] steps) => steps.SelectMany(step => step());

    /// <summary>
    /// As an iterator, it runs the action when its turn in the sequence comes, not when Do is
    /// called. It yields no frame, so the action falls into the time between two frames of its
    /// neighbours.
    /// </summary>
    private static IEnumerable<Frame> Do(Action action)
    {
        action();
        yield break;
    }

    /// <summary>
    /// Not an iterator: the enemies and the gate are looked up as soon as it is called, which must
    /// be after the level has loaded. The sequences themselves still run later, in order. The
    /// closing release clears the field for the attack that follows.
    /// </summary>
    private static IEnumerable<Frame> FirstOfEverything()
    {
        var enemies = Running.Service<QuarnMobsManager>().Enemies;
        var gate = Scenes.FindFirst<EnemySpawnersContainer>()!.SpawnersPositions[0].Position;
        return Longest("before the first enemy, for comparison", ScriptedPlayer.Wait(2))
            .Concat(Longest("with the run's first enemies (goal: 33 ms)",
                FullWave.Waves.DistinctBy(wave => wave.Mob.Id).SelectMany(wave => Do(() => FullWave.SpawnAt(wave, gate)).Concat(ScriptedPlayer.Wait(1)))))
            .Concat(Longest("with the first shot, number and death (goal: 33 ms)",
                Do(() => FullWave.Spawn(FullWave.Waves[0], number: 0))
                    .Concat(ScriptedPlayer.WaitUntil(() => enemies.Values.Any(enemy => !enemy.IsAlive), "a death"))
                    .Concat(ScriptedPlayer.Wait(1))))
            .Concat(Do(Running.Service<QuarnMobsManager>().ReleaseAllMobs));
    }

    /// <summary>
    /// Passes the frames on and measures from one resumption to the next. That includes advancing
    /// the inner sequence, so a spawn done by Do counts towards the frame after it. TimeFrames
    /// measures only what the host does between yield and resumption.
    /// </summary>
    private static IEnumerable<Frame> Longest(string when, IEnumerable<Frame> frames)
    {
        var (longest, last) = (0.0, Stopwatch.GetTimestamp());
        foreach (var frame in frames)
        {
            yield return frame;
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(last).TotalMilliseconds);
            last = Stopwatch.GetTimestamp();
        }

        Console.WriteLine($"the longest frame {when}: {longest:0.0} ms");
    }

    private static IEnumerable<Frame> TimeFrames(string what)
    {
        var milliseconds = new List<double>();
        foreach (var frame in ScriptedPlayer.Wait(MeasuredSeconds))
        {
            long start = Stopwatch.GetTimestamp();
            yield return frame;
            milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        Timings.Print(what, milliseconds);
    }

    /// <summary>
    /// The enemies walk in from their gates again, and wait at their targets or before the pit.
    /// On the first walk the physics' lists of who touches whom still grow.
    /// </summary>
    private static IEnumerable<Frame> SettledFrames(string walk)
    {
        // Static switches, which stay on after this method until MemoryOverLevels clears them.
        QuarnDeveloperSettings.turelsNotAttack = QuarnDeveloperSettings.enemyNotAttack = true;

        // The switch does not reach lightning towers. Disposing one stops its clock and leaves it standing.
        foreach (var tower in Running.All<BuildingComponent>().Where(building => building.IsLightningTower))
        {
            if (Running.Service<BuildingsManager>().TryGetRoom(tower.SceneObject.Name, out var controller))
                controller.Dispose();
        }

        foreach (var frame in ScriptedPlayer.Wait(6))
            yield return frame;
        var gates = Scenes.FindFirst<EnemySpawnersContainer>()!.SpawnersPositions;
        // Spreads the enemies by kind: with three gates, an enemy whose MobId is 7 goes to gate 1.
        foreach (var enemy in Running.Service<QuarnMobsManager>().Enemies.Values.Where(enemy => enemy.IsAlive))
            enemy.Agent!.Warp(gates[enemy.MobId % gates.Length].Position);
        // Keeps the warp and its first frames out of the count.
        foreach (var frame in ScriptedPlayer.Wait(0.5f))
            yield return frame;

        var bytes = new List<long>();
        foreach (var frame in ScriptedPlayer.Wait(MeasuredSeconds))
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            yield return frame;
            // The difference is taken before Add runs, and the next reading comes after it, so a
            // growing list is not counted as the game's garbage.
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Console.WriteLine($"settled frames of the {walk} walk (goal: 0 bytes): {bytes.Count(count => count > 0)} of {bytes.Count} allocate, {bytes.Sum()} bytes in all");
    }

    /// <summary>The calls alone, with frames between them, so that pools get their items back as they do in the game.</summary>
    private static IEnumerable<Frame> SingleEvents()
    {
        var (waves, shots) = (FullWave.Waves, Running.Service<ProjectileModule>());
        // Throws when no enemy is alive, so this step has to follow an attack. The shots and the
        // hits go to this same enemy.
        var target = Running.Service<QuarnMobsManager>().Enemies.Values.First(enemy => enemy.IsAlive);
        return TimeCalls("a shot", i => shots.SpawnTurelProjectile(Vector3.UnitY, target, damage: 1, speed: 15))
            .Concat(TimeCalls("a hit", i => target.SetDamage(1)))
            .Concat(TimeCalls("a spawn from files in memory (goal: 2 ms)", i => FullWave.SpawnAt(waves[i % waves.Length], target.Transform!.Position)));
    }

    /// <summary>
    /// Measures only the call; the frames after it lie outside both readings. There is no warm-up,
    /// so the first call counts too. 200 repeats with 0.1 seconds between them take 20 seconds of
    /// play.
    /// </summary>
    private static IEnumerable<Frame> TimeCalls(string what, Action<int> call)
    {
        // Room for each repeat from the start: Add runs between the two byte readings, and a
        // growing list would be charged to the call.
        var (milliseconds, bytes) = (new List<double>(Repeats), 0L);
        for (int i = 0; i < Repeats; i++)
        {
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            call(i);
            milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            foreach (var frame in ScriptedPlayer.Wait(0.1f))
                yield return frame;
        }

        // A whole division: 150 bytes over 200 calls print as 0.
        Timings.Print($"{what}, {bytes / Repeats} bytes", milliseconds);
    }

    private static IEnumerable<Frame> MemoryOverLevels(FullWave wave)
    {
        // The levels are to be fought as usual again, after SettledFrames had stopped the attacks.
        QuarnDeveloperSettings.turelsNotAttack = QuarnDeveloperSettings.enemyNotAttack = false;
        for (int level = 1; level <= 20; level++)
        {
            foreach (var frame in wave.EnterLastLevel())
                yield return frame;
            // Both readings are taken at the same point, just after entering and before the
            // attack, and after a full collection. What grows between them is therefore still
            // referenced from earlier levels.
            if (level is 5 or 20)
                Console.WriteLine($"managed memory after {level} levels (goal: the same): {GC.GetTotalMemory(forceFullCollection: true) / 1e6:0.00} MB");
            foreach (var frame in FullWave.Attack())
                yield return frame;
        }
    }
}
