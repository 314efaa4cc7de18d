/*
 * Checks the buildings of a level: how they rise, which one enemies are sent to, what remains of
 * them after a defeat or a reload, and how an attacking one picks its target. The tests raise
 * buildings by name through the game's own upgrade and read grade, health and objects afterwards.
 * Attacker replaces the shot with a list, so that the order of targets can be compared.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Levels;
using Quarn.Game.Tests.Builder;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameBuildingModule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class BuildingTests
{
    [Fact]
    public void ABuildingRisesPlateByPlateFromBelowAndItsNextGradeTakesItsPlace()
    {
        using var game = In(level: 1);
        var left = game.Building("left").Component;
        game.Upgrade("left");
        game.Wait(0.1f);
        var plates = left.GradesObjects[0].AnimatedObjects;
        // After a tenth of a second the first plate is over half its size and the last has not
        // begun, which shows that they start one after another.
        Assert.True(plates[0].Transform.LocalScale.X > 0.5f && plates[^1].Transform.LocalScale.X == 0);
        Assert.False(left.ObjectsToDeactivate[0].ActiveSelf);

        // The second grade comes while the first is still rising; the unfinished rise must not
        // leave the old grade visible or the new plates too small.
        game.Upgrade("left");
        game.Wait(1);
        Assert.Equal([1], left.GradesObjects.Index().Where(grade => grade.Item.ObjectsToActivate[0].ActiveSelf).Select(grade => grade.Index));
        Assert.All(left.GradesObjects[1].AnimatedObjects, plate => Assert.Equal(Vector3.One, plate.Transform.LocalScale));
    }

    [Fact]
    public void EnemiesAreSentToTheNearestBuildingThatStandsAndAGradeHealsIt()
    {
        using var game = In(level: 1);
        var buildings = game.Service<BuildingsManager>();
        var (left, wall) = (game.Building("left"), game.Building("wall"));

        // Far from whatever else stands in the level.
        var beside = left.Component.Transform.Position = new Vector3(200, 0, 0);
        wall.Component.Transform.Position = new Vector3(210, 0, 0);
        game.Upgrade("wall");
        // The point lies on the left building itself, yet the wall 10 units away is chosen,
        // because the left one has no grade yet.
        Assert.Same(wall, buildings.GetNearestAliveBuildngToPoint(beside));

        game.Upgrade("left");
        left.SetDamage(59);
        // The first grade has a durability of 110, so 59 damage leaves 51. The damaged building is
        // still the nearest target.
        Assert.Equal(51 / 110f, left.Component.LocationProgressIndicator!._line.FillAmount, 0.001f);
        Assert.Same(left, buildings.GetNearestAliveBuildngToPoint(beside));
        game.Upgrade("left");
        Assert.Equal((2, left.GradeEntry!.Durability), (left.Grade, left.Health));

        left.SetDamage(1000);
        // Damage beyond the health stops at zero and hides the building, and the search goes back
        // to the wall.
        Assert.Equal((0, false), (left.Health, left.Component.SceneObject.ActiveSelf));
        Assert.Same(wall, buildings.GetNearestAliveBuildngToPoint(beside));
    }

    [Fact]
    public void AfterALossOnlyWhatStandsForNothingStandsAgainAtItsFirstGrade()
    {
        using var game = In(level: 2);
        // The names and the rule come from the level's source, so the test covers whatever
        // buildings that level has.
        var buildings = new Sources(new ContentCopy().Files).Read<LevelSource>($"levels/{game.Level}.json")!.Buildings;
        foreach (var name in buildings.Keys)
            game.Upgrade(name);
        game.LoseBase();
        game.GoOn();
        Assert.All(buildings, building => Assert.Equal(building.Value.Stands ? 1 : 0, game.Grade(building.Key)));
    }

    [Fact]
    public void ADoubleNameAndAGradeBeyondTheRowsAreReportedAndCostNoOtherBuilding()
    {
        using var game = In(level: 1);
        var kind = game.Building("left").EntryId;
        var grades = game.Permanent.content!.GetMap<QuarnBuildingGradeEntry>().Values.Where(row => row.Buildings.Id == kind).ToArray();
        // One upgrade more than there are rows, so the stored grade lies beyond the last of them.
        for (var grade = 0; grade <= grades.Length; grade++)
            game.Upgrade("left");
        game.Building("right").Component.SceneObject.Name = game.Building("left").Name;
        // Collected from here on, so the two reports can only come from the reload: one for the
        // name, one for the grade.
        var reports = LevelSteps.Reports();

        game.Service<BuildingsManager>().LoadAllBuildings();
        Assert.Equal(2, reports.Count);
        // The grade too high is kept as it is, but health and look come from the last row. The
        // buildings after the faulty ones are loaded as usual.
        Assert.Equal((grades.Length + 1, grades[^1].Durability, 0, 0), (game.Grade("left"), game.Building("left").Health, game.Grade("middle"), game.Grade("wall")));
        Assert.True(game.Building("left").Component.GradesObjects[^1].ObjectsToActivate[0].ActiveSelf);
    }

    [Fact]
    public void AnAttackerKeepsItsTargetUntilThePitGrabsItAndWaitsItsDelayBetweenAttacks()
    {
        using var game = In(level: 1);
        game.Upgrade("left");
        using var attacker = new Attacker(game.Permanent, game.Building("left").Component);
        var place = attacker.Component.Transform.Position;
        // 8 units are out of reach, as the empty list after two seconds proves.
        game.Spawn(place + new Vector3(8, 0, 0), thinks: false);
        game.Wait(2);
        Assert.Empty(attacker.Attacked);

        var far = game.Spawn(place + new Vector3(5, 0, 0), thinks: false);
        var near = game.Spawn(place + new Vector3(0, 0, 3), thinks: false);
        game.Wait(0.15f);
        // Now farther away than the enemy that was out of reach, and still it gets the second
        // attack; distance counts only when a target is chosen.
        near.Transform!.Position = place + new Vector3(0, 0, 12);
        game.Wait(1);
        near.IsGrabed = true;
        game.Wait(0.9f);
        // Three attacks in about two seconds show the delay, as an attack in each frame would fill
        // the list with far more.
        Assert.Equal([near, near, far], attacker.Attacked);
    }

    private sealed class Attacker(Context context, BuildingComponent component) : AttackBuildingController(context, component)
    {
        public List<EnemyMobModel> Attacked { get; } = [];

        /// <summary>
        /// Always ready, so that only the target and the delay decide when an attack comes.
        /// </summary>
        protected override bool CheckAttackReadyConditions() => true;

        protected override void Attack() => Attacked.Add(target_!);
    }
}
