/*
 * Builds small scenes from trigger spheres in a host without a playthrough and checks how pits,
 * releasers, activators, destroyers and spawners react. AddVolume makes the sphere, AddThing turns
 * one into an object of the shared layer, and AddPit adds what a rival pit needs. The tests move
 * objects in and out by setting positions and then step the host, since contacts are noticed only
 * as frames pass.
 */
using System.Numerics;
using RivalPit = QuarnGameBase.Quarn;

namespace Quarn.Game.Tests.Flow;

/// <summary>Components that a scene may place, and that the shipped levels don't.</summary>
public sealed class LocationObjectTests : IDisposable
{
    /// <summary>
    /// The components get the layer by name and the things by number, so both have to come from
    /// this constant.
    /// </summary>
    private const string Layer = "LocationObject";

    private readonly HeadlessHost host = GameRun.Start(null);

    [Fact]
    public void ARivalPitCountsEachThingOnceGrowsAndEatsASmallerPit()
    {
        var (large, small) = (AddPit(Vector3.Zero), AddPit(new Vector3(0, 0, 1.5f)));
        // The list holds the pit itself as well, which it must not eat.
        large.AllQuarns = [large, small];
        var eaten = 0;
        // The pit only announces its meal; removing the other is up to the listener.
        large.OnEatQuarn += other =>
        {
            eaten++;
            EngineObject.Destroy(other.SceneObject);
        };

        var thing = AddThing();
        // The thing enters twice but brings its 2 points once. Counted twice, it would reach the 4
        // points for a step, and the scale would be 2 already.
        foreach (var x in (int[])[5, 0, 5, 0])
        {
            thing.Position = new Vector3(x, 0, 0);
            host.Step(2);
        }

        Assert.Equal((1f, 0), (large.QuarnScale, eaten));
        AddThing();
        // The second thing makes 4 points and scale 2, enough to eat the other pit of scale 1. The
        // body grows over time, so it needs these frames to catch up.
        host.Step(60);
        Assert.Equal((2f, 2f, 1), (large.QuarnScale, large._body.LocalScale.X, eaten));
    }

    [Fact]
    public void TheReleaserThrowsCopiesWhileTheBaseIsInside()
    {
        var playerBase = AddVolume("base", Vector3.Zero).AddComponent<PlayerBase>();
        playerBase._releasePoint = playerBase.Transform;
        AddVolume("releaser", Vector3.Zero).AddComponent<ObjectReleaser>(releaser =>
        {
            (releaser._releaseObjectTemplate, releaser._spawnTimer, releaser._releaseTime) = (new SceneObject("copy"), 0.5f, 2);
            releaser._yAnimationCurve = Curve.Linear(Vector2.Zero, Vector2.One);
        });
        // Taken after the setup, so that only the copies change the count.
        var before = CountObjects();

        host.Step(80);
        Assert.Equal(before + 2, CountObjects());
        playerBase.Transform.Position = new Vector3(5, 0, 0);
        // Once the base has left no new copies come, and the frames suffice for the old ones to
        // end.
        host.Step(150);
        Assert.Equal(before, CountObjects());
    }

    [Fact]
    public void AVolumeShowsAndListsTheThingsOfItsLayerWhileTheyAreInside()
    {
        var volume = AddVolume("volume", Vector3.Zero);
        volume.AddComponent<LocationObjectActivator>(activator => activator._layerName = Layer);
        var checker = volume.AddComponent<LocationObjectCollisionChecker>(checker => checker._layerName = Layer);
        var changes = "";
        checker.OnAddCollider += (_, _) => changes += "+";
        checker.OnRemoveCollider += (_, _) => changes += "-";
        // It lies inside the volume too, so a count of 1 shows that the layer is respected.
        AddVolume("of another layer", Vector3.Zero);
        var thing = AddThing();
        // Starts hidden, so only the activator can have made it visible.
        var look = thing.SceneObject.AddComponent<MeshRenderer>(look => look.Enabled = false);

        host.Step(2);
        Assert.Equal((true, 1), (look.Enabled, checker.Colliders.Count));
        thing.Position = new Vector3(5, 0, 0);
        host.Step(2);
        Assert.Equal((false, 0, "+-"), (look.Enabled, checker.Colliders.Count, changes));
    }

    [Fact]
    public void TheDestroyerTakesOnlyBodiesAndOnlyAfterItsDelay()
    {
        AddVolume("destroyer", Vector3.Zero).AddComponent<ObjectDestroyer>(destroyer => (destroyer._layerName, destroyer._time) = (Layer, 0.5f));
        // Both lie inside and have the right layer; only the RigidBody added below tells them
        // apart.
        var (body, fixture) = (AddThing(), AddThing());
        body.SceneObject.AddComponent<RigidBody>();

        // The first 20 frames end before the delay of 0.5 seconds, the second 20 after it.
        host.Step(20);
        Assert.True(body.Exists());
        host.Step(20);
        Assert.Equal((false, true), (body.Exists(), fixture.Exists()));
    }

    [Fact]
    public void ASpawnerHandsOutEachPointOnce()
    {
        Transform[] points = [AddThing(), AddThing(), AddThing()];
        var spawner = new SceneObject("spawner").AddComponent<Spawner>(spawner => spawner._spawnPoints = points);
        // Three calls have to give all three points, in any order. A point given twice would leave
        // another out of the set.
        Assert.Equal(points.ToHashSet(), points.Select(_ => spawner.GetFreePoint()).ToHashSet());
        Assert.Throws<InvalidOperationException>(spawner.GetFreePoint);
    }

    public void Dispose() => host.Dispose();

    private static SceneObject AddVolume(string name, Vector3 position)
    {
        var volume = new SceneObject(name);
        volume.Transform.Position = position;
        volume.AddComponent<SphereCollider>().IsTrigger = true;
        return volume;
    }

    /// <summary>
    /// Starts at the origin, so it is inside the volumes placed there from the first frame. Its 2
    /// points are half of what a pit needs for a step.
    /// </summary>
    private static Transform AddThing()
    {
        var thing = AddVolume("thing", Vector3.Zero);
        thing.Layer = Layers.Number(Layer);
        return thing.AddComponent<LocationObject>(found => found._rewardPoints = 2).Transform;
    }

    /// <summary>
    /// The alias RivalPit is needed because the bare name Quarn means the namespace here.
    /// </summary>
    private static RivalPit AddPit(Vector3 position)
    {
        var volume = AddVolume("pit", position);
        return volume.AddComponent<RivalPit>(pit =>
        {
            pit._body = new SceneObject("body", volume.Transform).Transform;
            pit._objectCounter = volume.AddComponent<ObjectCounter>(counter => counter._layerName = Layer);
            (pit._pointsToScale, pit._quarnScaleStep, pit._scaleSpeed, pit._eatScaleMultiplier) = (4, 1, 0.5f, 0.8f);
        });
    }

    /// <summary>
    /// Counts only objects at the root of the scene, so a child such as a pit's body is not
    /// included.
    /// </summary>
    private static int CountObjects() => Scenes.Active.RootCount;
}
