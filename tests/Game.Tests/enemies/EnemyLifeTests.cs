/*
 * Tests what happens to an enemy from spawning to its end: loading, walking to the base, being
 * shot, being caught or released by the pit, and harming the base. Each test runs a real first
 * level that the constructor has emptied, so only enemies it spawns itself take part. Tests mostly
 * put the pit in place through its transform, spawn an enemy near it, and step the game until a
 * state is reached. Enemies that should stay where they are put are spawned with thinks: false.
 * Deaths are counted from the global event, which shows whether one is announced twice.
 */
using System.Numerics;
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using QuarnGameContent;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Enemies;

public sealed class EnemyLifeTests : IDisposable
{
    /// <summary>
    /// The origin, where most enemies are spawned. Pit positions are given relative to it.
    /// </summary>
    private static readonly Vector3 Open = Vector3.Zero;

    private readonly Playthrough game = AtStartOf(level: 1);
    private int deaths;

    public EnemyLifeTests()
    {
        game.ClearLevel();
        game.Permanent.events.Subscribe<EnemyDieGlobalEvent>(() => deaths++);
    }

    private QuarnMobsManager Mobs => game.Service<QuarnMobsManager>();

    /// <summary>
    /// The sum earned so far, so a reward paid twice shows up as double the amount.
    /// </summary>
    private int Reward => game.Service<QuarnMoneyManager>().RewardAmount;

    private int TrudgeReward => game.Permanent.content!.Get<QuarnMobsEntry>(Trudge)!.RewardAmount;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AnEnemyIsTheSameWhetherItsFilesComeLateOrAreInMemory()
    {
        var row = game.Permanent.content!.GetMap<QuarnEnemyParametersEntry>().Values.First(row => row.Enemy.Id == Lob && row.EnemyLevel == 2);
        // The order matters: the first pass loads the files, and the second finds them in memory
        // because the game is the same.
        foreach (var isInMemory in (bool[])[false, true])
        {
            (bool Registered, bool Alive, bool Active)? inCallback = null;
            var id = Mobs.SpawnMob(Flanker, Lob, Open, Vector3.Zero, level: 2, activate: false, roomType: 0,
                loaded => inCallback = (Mobs.TryGetMob(loaded.MobId, out _), loaded.IsAlive, loaded.Hierarchy.SceneObject.ActiveSelf));
            // With the files in memory the enemy is registered before SpawnMob returns; otherwise
            // only some frames later.
            Assert.Equal(isInMemory, Mobs.TryGetMob(id, out _));
            game.WaitUntil(() => inCallback != null);

            var enemy = Mobs.Enemies[id];
            // In both cases the callback sees an enemy that is registered but neither alive nor
            // active. SetMobActive below sets it going.
            Assert.Equal((true, false, false), inCallback);
            Assert.Equal((row.Health, 2, new Vector3(row.Size), Open), (enemy.Health, enemy.Level, enemy.Transform!.LocalScale, enemy.Transform.Position));
            Mobs.SetMobActive(id, true);
            // One second of walking has to take it at least 1 unit away, but no more than 4.
            game.Wait(1);
            Assert.InRange(Vector3.Distance(Open, enemy.Transform.Position), 1, 4);
        }
    }

    [Fact]
    public void EnemiesThatComeTheSameWayDoNotStandInOnePlace()
    {
        EnemyMobModel[] enemies = [.. Enumerable.Range(0, 4).Select(_ => game.Spawn(new Vector3(0, 0, 20)))];
        // Waits for the paths first. An enemy that has not set out has no path either, so the next
        // wait alone could pass at once.
        game.WaitUntil(() => enemies.All(enemy => enemy.Agent is { HasPath: true }));
        game.WaitUntil(() => enemies.All(enemy => enemy.Agent is { HasPath: false }));
        var places = enemies.Select(enemy => enemy.Transform!.Position.X).Order().ToArray();
        // Sorted by X, each enemy is compared with its left neighbour: four enemies give three
        // gaps, each between 0.05 and 1.
        Assert.All(places.Skip(1).Zip(places), pair => Assert.InRange(pair.First - pair.Second, 0.05f, 1));
    }

    [Fact]
    public void NobodyTakesTheLongWayRoundAWallToStrikeFromBehind()
    {
        // Circles at x from -23 to 17, one unit apart with radius 0.8, overlap into a closed wall
        // at z = 12.
        LevelSteps.LayFloor([.. Enumerable.Range(-23, 41).Select(x => new NavCircle(new Vector2(x, 12), 0.8f))]);
        EnemyMobModel[] enemies = [.. Enumerable.Range(0, 5).Select(_ => game.Spawn(new Vector3(0, 0, -26)))];
        game.WaitUntil(() => enemies.All(enemy => enemy.Transform!.Position.Z > 9), seconds: 25);
        // The enemies come from z = -26, so whoever had gone round the wall would be beyond 12.
        Assert.All(enemies, enemy => Assert.InRange(enemy.Transform!.Position.Z, 9, 12));
    }

    /// <summary>
    /// The first case lacks the mob row, the second the row for the level. The messages are
    /// compared letter by letter, spelling included.
    /// </summary>
    [Theory]
    [InlineData(77, 1, "There is no mob row 77 for enemy 1")]
    [InlineData(Lob, 77, "Not flound enemy data for type 'RangeEnemy' level '77'")]
    public void AMissingRowGivesOneErrorAndNoEnemy(int mob, int level, string error)
    {
        Mobs.SpawnMob(mob, Lob, Open, Vector3.Zero, level, activate: true, roomType: 0, onLoaded: null);
        game.Wait(1);
        Assert.Empty(Mobs.Enemies);
        Assert.Single(GameRun.Errors(), error);
    }

    [Fact]
    public void ARigThatDoesNotLoadLeavesNoEnemy()
    {
        var rig = game.Permanent.content!.Get<QuarnMobsEntry>(Lob)!.Items.Item(0)!.ModelId.Entry!;
        // Points the rig at a bundle that does not exist, so the rows are found and only the
        // loading fails.
        rig.Bundle = "absent.qbundle";
        Mobs.SpawnMob(Lob, Lob, Open, Vector3.Zero, level: 1, activate: true, roomType: 0, onLoaded: null);
        game.WaitUntil(() => GameRun.Errors().Any(line => line.Contains("is left out")));
        Assert.Empty(Mobs.Enemies);
        Assert.DoesNotContain(GameRun.Errors(), line => line.Contains("NullReference"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnEnemyThatIsShotDiesAndPaysOnce(bool whileGrabbed)
    {
        // Directly under the enemy the pit grabs it; 12 units away it does not. Both cases have to
        // end alike.
        game.Pit.Transform.Position = Open + new Vector3(whileGrabbed ? 0 : 12, 0, 0);
        var enemy = game.Spawn(Open, thinks: false);
        game.Wait(0.2f);
        Assert.Equal(whileGrabbed, enemy.IsGrabed);
        // Leaves exactly 1 health, which must not count as a death.
        enemy.SetDamage(enemy.Health - 1);
        Assert.Equal((1, 0), (enemy.Health, deaths));

        // 5 damage against 1 health has to give 0, not -4. The second hit and Remove must not
        // count or pay again.
        enemy.SetDamage(5);
        enemy.SetDamage(5);
        enemy.Remove();
        game.Wait(3);
        Assert.Equal((0, 1, TrudgeReward), (enemy.Health, deaths, Reward));
        // The dead enemy stays registered, and only its scene object is switched off.
        Assert.Equal((true, false), (Mobs.TryGetMob(enemy.MobId, out _), enemy.Hierarchy.SceneObject.ActiveSelf));
        // A shot enemy gives the pit no points, even if the pit was holding it.
        Assert.Equal(0, game.Pit._progressBar.indicator.FillAmount);
    }

    [Fact]
    public void ThePitCatchesAFleeingEnemyAndGetsItsPointsOnce()
    {
        game.Click("Play");
        game.Pit.Transform.Position = Open + new Vector3(-4, 0, 0);
        var enemy = game.Spawn(Open);
        // The condition also steers: in each frame the stick points from the pit to the enemy, and
        // it is let go once the enemy is grabbed, so that the pit stays below it.
        game.WaitUntil(() =>
        {
            var way = enemy.Transform!.Position - game.Pit.Transform.Position;
            game.Host.Input.Stick(enemy.IsGrabed ? Vector2.Zero : Vector2.Normalize(new Vector2(way.X, way.Z)));
            return !enemy.IsAlive;
        }, seconds: 8);
        // Leaves time for a second death or payment to show.
        game.Wait(3);

        var needed = game.Permanent.content!.GetMap<QuarnPlayerLevelSettingsEntry>().Values.First().PointsForUpgrade;
        Assert.Equal((1, TrudgeReward), (deaths, Reward));
        // The bar shows the enemy's points as a share of what the first upgrade needs.
        Assert.Equal((float)enemy.RewardValue / needed, game.Pit._progressBar.indicator.FillAmount, 0.01f);
    }

    [Fact]
    public void AnEnemyThatHasStoodForLongFallsLikeAnyOther()
    {
        game.Pit.Transform.Position = Open + new Vector3(12, 0, 0);
        var enemy = game.Spawn(Open, thinks: false);
        // Three seconds of standing still with the pit far away. Only then does the pit move under
        // the enemy, which must still fall within three seconds.
        game.Wait(3);
        game.Pit.Transform.Position = Open;
        game.WaitUntil(() => !enemy.IsAlive, seconds: 3);
    }

    [Fact]
    public void AnEnemyThatThePitLeavesBehindStandsUpAndWalksOn()
    {
        // 0.8 units to the side, the pit grabs the enemy but leaves it time to be tilted and
        // released.
        game.Pit.Transform.Position = Open + new Vector3(0.8f, 0, 0);
        var enemy = game.Spawn(Open, thinks: false);
        game.WaitUntil(() => enemy.IsGrabed, seconds: 1);
        // Tilts it by hand, so that standing up has something to put right.
        enemy.Transform!.EulerAngles = new Vector3(40, 0, 0);
        game.Host.Step(3);
        game.Pit.Transform.Position = Open + new Vector3(12, 0, 0);
        game.WaitUntil(() => !enemy.IsGrabed, seconds: 1);

        Assert.Equal(1, enemy.Transform.Up.Y, 0.001f);
        Assert.Equal(0, enemy.Transform.Position.Y);
        // Damage to the base is the proof that the enemy has walked on after its release.
        game.WaitUntil(() => game.Base.CurrentDurability < game.Base.MaxDurability);
        Assert.Equal(0, enemy.Transform.Position.Y, 0.001f);
    }

    [Fact]
    public void AnEnemyThatTheClosingFloorPushesUpAgainIsReleasedToo()
    {
        game.Pit.Transform.Position = Open;
        var enemy = game.Spawn(Open, thinks: false);
        // Lets the enemy sink 0.4 below the floor before the pit leaves, so that it is still held
        // when the floor closes.
        game.WaitUntil(() => enemy.Transform!.Position.Y < -0.4f, seconds: 1);
        game.Pit.Transform.Position = Open + new Vector3(12, 0, 0);
        game.Host.Step();
        Assert.True(enemy.IsGrabed);
        game.WaitUntil(() => !enemy.IsGrabed, seconds: 3);
    }

    [Fact]
    public void AnEnemyThatLandsBesideAWaitingPitDoesNotLieThereForGood()
    {
        game.Pit.Transform.Position = Open;
        var enemy = game.Spawn(Open + new Vector3(1.2f, 0, 0), thinks: false);
        game.WaitUntil(() => enemy.IsGrabed, seconds: 1);
        (enemy.Transform!.Position, enemy.Transform.EulerAngles) = (Open + new Vector3(1.4f, 0.4f, 0), new Vector3(0, 0, -90));
        // The enemy was just laid on its side near the rim, slightly above the floor. Getting up
        // and falling in are both accepted; staying grabbed is not.
        game.WaitUntil(() => !enemy.IsGrabed || !enemy.IsAlive, seconds: 6);
    }

    [Fact]
    public void AnEnemyThatGotUpAtTheRimStillFallsWhenThePitIsBelowIt()
    {
        game.Pit.Transform.Position = Open;
        var enemy = game.Spawn(Open + new Vector3(1.2f, 0, 0), thinks: false);
        game.WaitUntil(() => enemy.IsGrabed, seconds: 1);
        // Makes the enemy get up beside the pit. Its AI is then switched off, so it stays there
        // until the warp.
        enemy.RestartAI();
        enemy.Hierarchy.ai!.SetEnabled(false);
        game.Wait(0.5f);
        Assert.False(enemy.IsGrabed);
        // Moves it over the middle of the pit after it has been released once. It has to be caught
        // again.
        enemy.Agent!.Warp(Open);
        game.WaitUntil(() => !enemy.IsAlive, seconds: 4);
    }

    /// <summary>
    /// The pit stands 5 units ahead on the enemy's way. A level 1 enemy stops before it, and a
    /// level 2 enemy goes past.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void BeforeAStandingPitOnlyTheWeakWaitAndTheyDoNotTrembleOrAllocate(int level, bool waits)
    {
        game.Pit.Transform.Position = Open + new Vector3(0, 0, 5);
        var enemy = game.Spawn(Open, level: level);
        game.Wait(3);
        var place = enemy.Transform!.Position;
        var bytes = new List<long>(120);
        for (var frame = 0; frame < 120; frame++)
        {
            // Measured round the step alone and for this thread, so the test's own work is not
            // counted.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step();
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            // A waiting enemy may not move 0.01 units from its place in any frame. For the other
            // level the condition is always true.
            Assert.True(!waits || Vector3.Distance(place, enemy.Transform.Position) < 0.01f);
        }

        Assert.Equal(waits, enemy.Transform.Position.Z < game.Pit.Transform.Position.Z);
        // At most 4 of the 120 frames may allocate, whether the enemy waits or walks.
        Assert.InRange(bytes.Count(count => count > 0), 0, 4);
    }

    [Fact]
    public void AThrownShotDealsTheThrowersDamage()
    {
        game.Pit.Transform.Position = Open + new Vector3(12, 0, 0);
        var thrower = game.Spawn(Open, Lob, level: 2);
        // Stops at the first loss of durability, so the difference below is that of a single shot.
        game.WaitUntil(() => game.Base.CurrentDurability < game.Base.MaxDurability);
        Assert.Equal(thrower.Damage, game.Base.MaxDurability - game.Base.CurrentDurability);
    }

    [Fact]
    public void TheBaseFallsOnce()
    {
        var falls = 0;
        game.Base.OnBaseDestroyed += () => falls++;
        // 5 more than the base has: durability must stop at 0, and the next hit must not raise the
        // event again.
        game.Base.SetDamage(game.Base.MaxDurability + 5);
        game.Base.SetDamage(5);
        Assert.Equal((1, 0), (falls, game.Base.CurrentDurability));
    }
}
