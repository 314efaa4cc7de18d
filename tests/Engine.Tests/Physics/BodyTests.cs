/*
 * Checks rigid bodies against the nodes they belong to: falling and coming to rest, being moved or
 * hidden by the game, sleeping, waking, and refusing bad values. Tests build their scene from
 * Pieces, step the headless host at 60 steps a second and compare with simple formulas of falling.
 * Several tests first let a body fall asleep or gain speed and then change something, because the
 * transition is what they are after.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

public sealed class BodyTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The second value is half the height at scale 1; the capsule is 2 high, the others 1.
    /// </summary>
    public static TheoryData<Type, float> Shapes => new()
    {
        { typeof(BoxCollider), 0.5f }, { typeof(SphereCollider), 0.5f }, { typeof(CylinderCollider), 0.5f },
        { typeof(CapsuleCollider), 1 }, { typeof(ConvexCollider), 0.5f },
    };

    /// <summary>Half the height, twice as large, with the pivot at the feet: the node comes to rest on the ground itself.</summary>
    [Theory]
    [MemberData(nameof(Shapes))]
    public void EachShapeFallsOntoTheGroundAndSleeps(Type shape, float halfHeight)
    {
        Pieces.AddGround();
        var node = new SceneObject("falls").Transform;
        (node.Position, node.LocalScale) = (new Vector3(2, 3, 1), new Vector3(2));
        var body = node.SceneObject.AddComponent<RigidBody>();
        var collider = (SolidCollider)node.SceneObject.AddComponent(shape);
        // Raising the centre by half the height puts the pivot at the feet. At scale 2 a box then
        // has its centre at 1 and is 2 high, which the bounds below must show.
        Pieces.SetCenter(collider, new Vector3(0, halfHeight, 0));
        body.AngularDamping = 0.05f;
        // Ten steps of gravity give about -1.6, so -1 leaves room for a step lost at the start.
        host.Step(10);
        Assert.True(body.Velocity.Y < -1);
        host.Step(300);

        Near(new Vector3(2, 0, 1), node.Position, 0.03f);
        Assert.True(body.IsSleeping);
        Near(new Vector3(2, 2 * halfHeight, 1), collider.Bounds.Center, 0.03f);
        Assert.Equal(4 * halfHeight, collider.Bounds.Size.Y, 0.02f);
    }

    [Fact]
    public void MovingTheNodeTakesTheBodyAlongAndKeepsItsVelocity()
    {
        var carrier = new SceneObject("carrier").Transform;
        var body = Pieces.AddBox(new Vector3(0, 50, 0), 1);
        body.Transform.SetParent(carrier, keepWorld: true);
        // Half a second of falling gives the body a speed of nearly -5, which a restart at the new
        // place would lose.
        host.Step(30);
        float speed = body.Velocity.Y, height = body.Transform.Position.Y;
        // Only the parent is moved, so the body has to notice a change that was not made on its
        // own node. The next step adds one step of falling to the shift by 5.
        carrier.Position = new Vector3(10, 5, 0);
        Assert.Equal(speed, body.Velocity.Y);
        host.Step();

        Near(new Vector3(10, height + 5 + speed / 60, 0), body.Transform.Position, 0.01f);
        Assert.Equal(speed - 9.81f / 60, body.Velocity.Y, 0.02f);
    }

    /// <summary>Pooled things come back, shrunk or hidden in between; neither their last fall nor their old contacts may follow them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatWasHiddenOrShrunkStartsAtRestWhereItsNodeIs(bool shrinks)
    {
        var body = Pieces.AddBox(new Vector3(0, 20, 0), 1);
        host.Step(60);
        Assert.True(body.Velocity.Y < -9);
        Switch(false);
        host.Step(2);
        Assert.Equal(default, body.Velocity);
        body.Transform.Position = new Vector3(3, 8, 0);
        host.Step(2);
        // The tolerance is zero: while the body is out of the simulation, nothing may write to its
        // node.
        Near(new Vector3(3, 8, 0), body.Transform.Position, 0);
        Switch(true);

        // Gravity begins with the second step.
        host.Step(2);
        Assert.Equal(-9.81f / 60, body.Velocity.Y, 0.01f);

        // Two ways out of the simulation with the same expected outcome: a scale of zero, or an
        // inactive object.
        void Switch(bool on)
        {
            if (shrinks)
                body.Transform.LocalScale = new Vector3(on ? 1 : 0);
            else
                body.SceneObject.SetActive(on);
        }
    }

    [Fact]
    public void ImpulsesDependOnMassAndNotOnSize()
    {
        // The volumes are 0.008 and 64, so a mass taken from the size would give wildly different
        // speeds. With mass 1 both reach 2 / 1 = 2, and the heavy one 2 / 4 = 0.5.
        var small = Pieces.AddBox(default, 0.2f);
        var large = Pieces.AddBox(new Vector3(10, 0, 0), 4);
        var heavy = Pieces.AddBox(new Vector3(20, 0, 0), 1);
        heavy.Mass = 4;
        foreach (var body in new[] { small, large, heavy })
        {
            // Gravity would add to the same axis that is measured.
            body.UseGravity = false;
            body.AddImpulse(new Vector3(0, 2, 0));
        }

        host.Step();
        Assert.Equal(2, small.Velocity.Y, 0.01f);
        Assert.Equal(2, large.Velocity.Y, 0.01f);
        Assert.Equal(0.5f, heavy.Velocity.Y, 0.01f);
    }

    /// <summary>A sleeping body has to notice each of these by itself.</summary>
    [Theory]
    [InlineData("becomes a trigger")]
    [InlineData("ground becomes a trigger")]
    [InlineData("ground is switched off")]
    [InlineData("ground moves")]
    [InlineData("ground is destroyed")]
    public void SleepingThingsFallWhenTheirSupportIsGone(string change)
    {
        var ground = Pieces.AddGround();
        var body = Pieces.AddBox(new Vector3(0, 0.5f, 0), 1);
        host.Step(120);
        float rest = body.Transform.Position.Y;
        // The exact comparison shows that the box really rests before its support is taken away.
        host.Step(10);
        Assert.Equal(rest, body.Transform.Position.Y);
        switch (change)
        {
            case "becomes a trigger":
                body.SceneObject.GetComponent<Collider>()!.IsTrigger = true;
                break;
            case "ground becomes a trigger":
                ground.IsTrigger = true;
                break;
            case "ground is switched off":
                ground.Enabled = false;
                break;
            case "ground moves":
                ground.Transform.Position += new Vector3(0, -5, 0);
                break;
            default:
                EngineObject.DestroyNow(ground.SceneObject);
                break;
        }

        // Half a second of free fall is about 1.2, so 0.5 leaves time for waking up.
        host.Step(30);
        Assert.True(body.Transform.Position.Y < rest - 0.5f);
    }

    [Fact]
    public void GravityWakesAndABodyAddedLaterTakesOverItsColliders()
    {
        var node = new SceneObject("enemy");
        var collider = new SceneObject("part", node.Transform).AddComponent<SphereCollider>();
        host.Step(2);
        Assert.Null(collider.Body);
        // Added above a collider that has already been simulated without a body. The collider must
        // report its new body at once, before the next step.
        var body = node.AddComponent<RigidBody>();
        body.UseGravity = false;
        Assert.Same(body, collider.Body);
        // Two seconds without gravity or speed, enough to fall asleep, so that switching gravity
        // on has to wake the body.
        host.Step(120);
        body.UseGravity = true;
        host.Step(60);
        Assert.True(node.Transform.Position.Y < -4);
        // Only the body goes, while node and collider stay. The node must stop where it is and the
        // collider's bounds must remain with it.
        EngineObject.DestroyNow(body);
        float height = node.Transform.Position.Y;
        host.Step(10);
        Assert.Equal(height, node.Transform.Position.Y);
        Assert.Equal(height, collider.Bounds.Center.Y, 0.001f);
    }

    [Fact]
    public void WhatCannotBeSimulatedIsRefusedOrReported()
    {
        var body = Pieces.AddBox(default, 1);
        Assert.Throws<ArgumentException>(() => body.Velocity = new Vector3(float.NaN, 0, 0));
        Assert.Throws<ArgumentException>(() => body.AddImpulse(new Vector3(0, float.PositiveInfinity, 0)));
        var flat = new SceneObject("flat").AddComponent<ConvexCollider>();
        flat.Mesh = new Mesh { Name = "sheet" };
        // The four points lie in one plane and enclose no volume. The bounds still span them, 4 in
        // Z, and the console names the mesh.
        flat.Mesh.Set([default, new Vector3(1, 0, 1), new Vector3(3, 0, 0), new Vector3(2, 0, 4)], []);
        Assert.Equal(4, flat.Bounds.Size.Z, 0.01f);
        Assert.Contains(EngineConsole.RecentLines(), line => line.Text.Contains("sheet"));

        // A second of falling takes it from -99 to about -104. Somewhere on the way it is reported
        // under its current name and stopped, so ten further steps leave its height unchanged.
        body.Transform.Position = new Vector3(0, -99, 0);
        body.SceneObject.Name = "lost one";
        host.Step(60);
        Assert.Contains(EngineConsole.RecentLines(), line => line.Text.Contains("lost one"));
        float height = body.Transform.Position.Y;
        host.Step(10);
        Assert.Equal(height, body.Transform.Position.Y);
        // Put back near the origin, the body must take part again; the upper limit of 0.9 shows
        // that it falls.
        body.Transform.Position = new Vector3(0, 1, 0);
        host.Step(30);
        Assert.InRange(body.Transform.Position.Y, -1, 0.9f);
    }

    /// <summary>
    /// The comparison includes the limit itself, so a tolerance of 0 demands equality and does not
    /// always fail.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual, float tolerance) =>
        Assert.True((expected - actual).Length() <= tolerance, $"expected {expected}, was {actual}");
}
