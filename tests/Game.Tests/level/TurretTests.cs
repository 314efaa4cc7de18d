/*
 * Plays turrets, the lightning tower, walls and projectiles in a running game and checks them by
 * what can be found in the scene. xUnit builds a new instance for each test case, so a case gets
 * its own playthrough with the pit switched off, and disposes of it at the end. A test places an
 * enemy beside a building or spawns a shot directly, lets game time pass with Wait or WaitUntil,
 * and then reads health, transforms and object counts. The helpers at the end search the scene
 * anew on each call, so their results hold only for the moment of the call.
 */
using System.Numerics;
using QuarnBuildingModule;
using QuarnGameBase;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

/// <summary>Turrets, the lightning tower, walls and shots, in the building phase of the second level, where no wave disturbs.</summary>
public sealed class TurretTests : IDisposable
{
    private readonly Playthrough game = In(level: 1);

    /// <summary>The pit would take the enemies that a test puts in front of a turret.</summary>
    public TurretTests() => game.Pit.SceneObject.SetActive(false);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ATurretTurnsItsLevelHeadBeforeItFiresAndTurnsBackAfterTheKill()
    {
        // The turret stands for three seconds before the enemy appears, so the shot that follows
        // is aimed at this enemy.
        var turret = game.Upgrade("left");
        var head = turret.Component.SceneObject.GetComponentInChildren<TurretHead>()!.Transform;
        game.Wait(3);
        var enemy = Spawn(turret, -2.5f, 0);

        game.WaitUntil(() => Shots().Count > 0, seconds: 2);
        // The pose is read in the frame in which the first shot appears. Going from the aim along
        // its forward direction, by the distance to the enemy's feet, must end within 0.2 of the
        // feet.
        var (aim, feet) = (turret.Component.Heads[0], enemy.Transform!.Position);
        Assert.InRange(Vector3.Distance(aim.Position + aim.Forward * Vector3.Distance(aim.Position, feet), feet), 0, 0.2f);
        // The enemy stands 2.5 to the negative X side, so the head has to face -X. Its Y must stay
        // zero: the head only turns sideways.
        Assert.InRange(Vector3.Distance(head.Forward, -Vector3.UnitX), 0, 0.07f);
        Assert.Equal(0, head.Forward.Y, 0.001f);
        game.WaitUntil(() => enemy.Health < enemy.MaxHealth, seconds: 1);
        Assert.Equal(enemy.MaxHealth - turret.GradeEntry!.Damage, enemy.Health);

        game.WaitUntil(() => !enemy.IsAlive);
        // The head faces +Z when it has nothing to aim at, and gets a second and a half to turn
        // back.
        game.Wait(1.5f);
        Assert.Empty(Shots());
        Assert.InRange(Vector3.Distance(head.Forward, Vector3.UnitZ), 0, 0.01f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(11)]
    public void ATurretAimsAndFiresAsFastOnASlowMachine(int framesPerSecond)
    {
        var turret = game.Upgrade("left");
        game.Wait(3);
        // Set only after the turret stands, so the long frames affect just the aiming and firing.
        // At 11 frames a second one frame lasts about 0.09 seconds, yet the kill must fit into the
        // same three seconds as at 60.
        game.FrameSeconds = () => 1f / framesPerSecond;
        var enemy = Spawn(turret, -2.5f, 0);
        game.WaitUntil(() => !enemy.IsAlive, seconds: 3);
    }

    /// <summary>The enemies stand in a row that leads away from the tower; each link of the chain reaches 5, and an enemy's collider 0.4.</summary>
    [Theory]
    [InlineData(new[] { 3f }, 1)]
    [InlineData(new[] { 3f, 7, 11.5f }, 3)]
    [InlineData(new[] { 3f, 7, 12.6f }, 2)]
    [InlineData(new[] { 3f, 4, 5, 6 }, 3)]
    public void TheTowerStrikesAChainOfUpToThree(float[] distances, int struck)
    {
        game.Building("left").Component.IsLightningTower = true;
        game.Service<BuildingsManager>().LoadAllBuildings();
        // With 3, 7 and 11.5 the last gap is 4.5, within 5 + 0.4, so three are struck. With 12.6
        // the gap is 5.6 and the chain stops at two. With 3, 4, 5 and 6 the gaps are all short,
        // and the limit of three spares the fourth.
        var enemies = Array.ConvertAll(distances, distance => Spawn(game.Building("left"), 0, distance));
        var damage = game.Upgrade("left").GradeEntry!.Damage;

        game.WaitUntil(() => Shots().Count > 0, seconds: 3);
        // The tower goes as soon as its first strike exists; a second strike during the wait would
        // double the damage that is compared below.
        game.Building("left").Dispose();
        game.Wait(2);
        Assert.Equal(distances.Select((_, i) => i < struck ? damage : 0), enemies.Select(enemy => enemy.MaxHealth - enemy.Health));
    }

    [Fact]
    public void AWallIsAttackedAndJoltedAtItsNearestSegmentOrWithoutSegmentsAtItself()
    {
        var wall = game.Upgrade("wall");
        var component = (ComplexBuildingComponent)wall.Component;
        var last = component.Segments[^1];
        var place = last.Transform.Position;
        // Two units past the last segment, on the line from the wall's centre through it, so that
        // this segment is the nearest.
        var beyond = place + Vector3.Normalize(place - component.Transform.Position) * 2;
        Assert.Equal((last.Transform, last.HitPoint), (wall.GetTransform(beyond), wall.GetHitPoint(beyond)));

        game.Wait(1);
        var plates = component.GradesObjects[0].AnimatedObjects;
        // Taken once the wall has stood for a second; any later difference from these positions
        // counts as a jolt.
        var rest = Array.ConvertAll(plates, plate => plate.Transform.Position);
        game.Spawn(beyond);
        game.WaitUntil(() => Moved().Any(), seconds: 5);
        // Moved yields resting positions, not current ones, so this shows which plates jolted:
        // those over the last segment, with height ignored.
        Assert.All(Moved(), plate => Assert.Equal(0, Vector3.Distance(plate with { Y = place.Y }, place), 0.01f));
        game.Wait(0.4f);
        Assert.Empty(Moved());

        component.Segments = [];
        Assert.Equal((component.Transform, component.HitPoint), (wall.GetTransform(beyond), wall.GetHitPoint(beyond)));

        // Evaluated anew at each use, and compared exactly: a plate counts as moved until it is
        // back at precisely its old position.
        IEnumerable<Vector3> Moved() => rest.Where((place, i) => plates[i].Transform.Position != place);
    }

    [Fact]
    public void AFallenBuildingLeavesNothingBehindAndStandsUpWhenItsNextGradeIsPaid()
    {
        var turret = game.Upgrade("left");
        game.Wait(1);
        var heads = Count<TurretHead>();
        turret.SetDamage(turret.Health);
        // Damage equal to the remaining health kills at once, but the head stays in the scene for
        // a while; only after the next second is there one fewer.
        Assert.Equal((false, heads), (turret.IsAlive, Count<TurretHead>()));
        game.Wait(1);
        Assert.Equal(heads - 1, Count<TurretHead>());

        game.Upgrade("left");
        game.Wait(1);
        // The second upgrade shows the plates at index 1, which must be active and at full size
        // after the fall.
        Assert.All(turret.Component.GradesObjects[1].AnimatedObjects, plate => Assert.Equal((true, Vector3.One), (plate.ActiveInHierarchy, plate.Transform.LocalScale)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AShotWhoseTargetDiesOrIsDestroyedFliesOnAndHarmsNobody(bool isDestroyed)
    {
        var enemy = Spawn(game.Building("left"), 0, 5);
        var deaths = 0;
        game.Permanent.events.Subscribe<EnemyDieGlobalEvent>(() => deaths++);
        // The start is 6 aside and 1 up, about 6.1 away, so at speed 10 the flight takes some 0.6
        // seconds. The target goes at 0.2, the shot must still fly at 0.4 and be gone at 1.0.
        game.Service<ProjectileModule>().SpawnTurelProjectile(enemy.Transform!.Position + new Vector3(6, 1, 0), enemy, damage: 999, speed: 10);
        game.Wait(0.2f);
        if (isDestroyed)
            game.Service<QuarnMobsManager>().DestroyMob(enemy.MobId);
        else
            enemy.Remove();

        game.Wait(0.2f);
        Assert.Single(Shots());
        game.Wait(0.6f);
        // Only Remove raises the death event, so a destroyed enemy counts zero deaths. A label
        // reading 999 would mean that the shot had still dealt its damage.
        Assert.Equal((0, isDestroyed ? 0 : 1, 0), (Shots().Count, deaths, Count<Label>(label => label.Text == "999")));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AShotAtABaseWhoseObjectIsDestroyedEndsWithoutAnError()
    {
        game.Service<ProjectileModule>().SpawnEnemyProjectile(game.Base.Transform.Position + new Vector3(6, 1, 0), game.Base, damage: 1, projectileSpeed: 10);
        // The flight takes about 0.6 seconds, so the base is gone before the shot could arrive.
        EngineObject.Destroy(game.Base.SceneObject);
        game.Wait(2);
        Assert.Empty(Shots());
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheNextLevelHasShotsAndNumbersOfItsOwnAndAMissingTemplateIsReportedOnce()
    {
        for (var visit = 0; visit < 2; visit++)
        {
            var enemy = Spawn(game.Upgrade("left"), 0, 4);
            game.WaitUntil(() => enemy.Health < enemy.MaxHealth, seconds: 4);
            // The second visit must again find a single label in the container; one left over from
            // the first would make it two.
            Assert.Equal(1, Count<Label>(label => label.Transform.Parent?.Name == "DamageLabelContainer"));
            game.JumpTo(1);
            game.Click("Play");
        }

        // Collecting starts before the template holder is destroyed, so that the report of the
        // first shot is caught; the second shot must add none.
        var reports = LevelSteps.Reports();
        EngineObject.DestroyNow(Scenes.FindFirst<TemplateHolder>());
        for (var shot = 0; shot < 2; shot++)
            game.Service<ProjectileModule>().SpawnEnemyProjectile(Vector3.Zero, game.Base, damage: 1, projectileSpeed: 10);
        Assert.Single(reports);
    }

    private static List<Projectile> Shots()
    {
        var shots = new List<Projectile>();
        Scenes.FindAll(shots);
        return shots;
    }

    private static int Count<T>(Func<T, bool>? condition = null) where T : Component
    {
        var found = new List<T>();
        Scenes.FindAll(found);
        return found.Count(condition ?? (_ => true));
    }

    /// <summary>
    /// The offset is measured from the building. With thinking off the enemy does not act by
    /// itself, which the exact distances in the tests rely on.
    /// </summary>
    private EnemyMobModel Spawn(BuildingController beside, float x, float z) =>
        game.Spawn(beside.Component.Transform.Position + new Vector3(x, 0, z), thinks: false);
}
