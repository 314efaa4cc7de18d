/*
 * Checks which enter and exit events trigger colliders raise, in which order, and what remains
 * after objects are switched off or destroyed. Most tests build spheres with AddVolume, which
 * hangs a Listener on each through Listen. The listeners of a test write into the one shared list,
 * so lines from both sides stand there in the order they were raised. Expect then steps the host,
 * compares the whole list and empties it, so a call covers just what happened since the list was
 * last cleared.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

public sealed class TriggerTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly List<string> events = [];

    public void Dispose() => host.Dispose();

    /// <summary>No body on either side; both hear of each other once, by the real shapes and not by their boxes.</summary>
    [Fact]
    public void BothSidesHearOnceThatTheyMeetAndPart()
    {
        var volume = AddVolume("volume", new Vector3(0, 0, 0), 2);
        var visitor = AddVolume("visitor", new Vector3(9, 0, 0), 1);
        Step();
        Expect();
        // The radii add up to 3. At (2.2, 2.2) the centres are 3.11 apart, so the spheres miss
        // each other although their boxes overlap; at (2, 2) they are 2.83 apart and touch.
        visitor.Transform.Position = new Vector3(2.2f, 0, 2.2f);
        Expect();
        visitor.Transform.Position = new Vector3(2, 0, 2);
        Expect("volume + visitor", "visitor + volume");
        Expect();
        volume.Transform.Position = new Vector3(0, 9, 0);
        Expect("volume - visitor", "visitor - volume");
    }

    /// <summary>Something is caught and let go inside two volumes, as at the rim of a pit: whoever hears of that as leaving would do it for ever.</summary>
    [Fact]
    public void SwitchingBetweenTriggerAndSolidIsNoNews()
    {
        Pieces.AddGround().Transform.Position = new Vector3(0, -0.5f, 0);
        AddVolume("inner", default, 2);
        AddVolume("outer", default, 4);
        var body = Pieces.AddBox(new Vector3(0, 0.2f, 0), 1);
        var collider = Listen(body.SceneObject, "enemy");
        (body.UseGravity, collider.IsTrigger) = (false, true);
        Step();
        // Drops the enter events of the setup, including the enemy's with the ground, so that the
        // list shows just what the switching causes.
        events.Clear();
        for (int i = 0; i < 6; i++)
        {
            (body.UseGravity, collider.IsTrigger) = (!body.UseGravity, !collider.IsTrigger);
            // Solid turns get a push upwards, trigger turns lose all speed. Without gravity and
            // speed a trigger stays where it was let go.
            if (body.UseGravity)
                body.AddImpulse(Vector3.UnitY);
            else
                body.Velocity = body.AngularVelocity = default;
            host.Step(20);
        }

        // Six switches bring the body back to its start state: a trigger without gravity and at
        // rest. Its height must therefore stay exactly the same over 30 steps.
        float height = body.Transform.Position.Y;
        host.Step(30);
        Assert.Equal(height, body.Transform.Position.Y);

        Expect();
        body.Transform.Position = new Vector3(0, 20, 0);
        // The ground was never given a Listener, so its meeting with the enemy yields one line
        // where each volume yields two.
        Expect("enemy - ground", "inner - enemy", "enemy - inner", "outer - enemy", "enemy - outer");
    }

    /// <summary>
    /// Each way of vanishing must raise no exit on either side, yet the pair must be forgotten: on
    /// return both hear an enter again. If the old contact were remembered, the second Expect would
    /// find an empty list.
    /// </summary>
    [Theory]
    [InlineData("hide")]
    [InlineData("switch off")]
    [InlineData("shrink")]
    [InlineData("destroy")]
    public void WhoVanishesInsideIsForgottenAndNewWhenBack(string how)
    {
        AddVolume("volume", default, 2);
        var visitor = AddVolume("visitor", default, 1);
        Step();
        events.Clear();
        Switch(false);
        Expect();
        // What is destroyed cannot be switched on again, so this case ends with the silence.
        if (how == "destroy")
            return;
        Switch(true);
        Expect("volume + visitor", "visitor + volume");

        void Switch(bool on)
        {
            switch (how)
            {
                case "hide":
                    visitor.SceneObject.SetActive(on);
                    break;
                case "switch off":
                    visitor.Enabled = on;
                    break;
                case "shrink":
                    visitor.Transform.LocalScale = new Vector3(on ? 1 : 0);
                    break;
                default:
                    EngineObject.DestroyNow(visitor.SceneObject);
                    break;
            }
        }
    }

    /// <summary>Exits come first, each kind in the order of age; what an earlier callback has removed is not spoken of any more.</summary>
    [Fact]
    public void EventsOfAStepComeInOrderAndSkipWhatIsGone()
    {
        var volume = AddVolume("volume", default, 2);
        // Visitors 0 and 1 start inside at x = 0 and 1, visitors 2 and 3 outside at x = 40 and 60.
        // Neighbours are at least 1 apart with radii of 0.2, so they raise no events among
        // themselves.
        var visitors = Enumerable.Range(0, 4).Select(i => AddVolume($"{i}", new Vector3(i < 2 ? i : 20 * i, 0, 0), 0.2f)).ToArray();
        Step();
        events.Clear();
        // Moved youngest first, so that an order taken from the moves would differ from the
        // expected order of age.
        visitors[3].Transform.Position = new Vector3(0, 1, 0);
        visitors[2].Transform.Position = new Vector3(0, -1, 0);
        visitors[1].Transform.Position = new Vector3(0, 50, 0);
        visitors[0].Transform.Position = new Vector3(0, 60, 0);
        volume.SceneObject.GetComponent<Listener>()!.Heard = line =>
        {
            // Visitor 3 has entered in the same step, but its turn comes after visitor 2.
            // Destroyed here, it must appear in no line.
            if (line == "volume + 2")
                EngineObject.DestroyNow(visitors[3].SceneObject);
            if (line == "volume - 0")
                throw new InvalidOperationException("must not keep the others from hearing");
        };
        Expect("volume - 0", "0 - volume", "volume - 1", "1 - volume", "volume + 2", "2 + volume");
    }

    /// <summary>
    /// Compares the counts of bodies and tree proxies before and after a pit floor and a box have
    /// existed. The count starts with the volume already in place, because that one stays.
    /// </summary>
    [Fact]
    public void WhatIsDestroyedLeavesNothingInTheSimulation()
    {
        var world = Engine.Physics.World.Simulation;
        var volume = new SceneObject("volume").AddComponent<SphereCollider>(sphere => (sphere.IsTrigger, sphere.Radius) = (true, 5));
        host.Step();
        var before = (world.RigidBodies.Count, world.DynamicTree.Proxies.Count);
        var floor = new PitFloor(8);
        var box = Pieces.AddBox(new Vector3(2, 0.5f, 0), 1);
        floor.Move((0, 0, 1));
        host.Step(10);
        // Makes sure that the volume really held something; otherwise the empty check below would
        // prove nothing.
        Assert.NotEmpty(volume.Inside);

        EngineObject.Destroy(box.SceneObject);
        EngineObject.Destroy(floor.Collider.SceneObject);
        host.Step(2);
        Assert.Empty(volume.Inside);
        Assert.Equal(before, (world.RigidBodies.Count, world.DynamicTree.Proxies.Count));
    }

    /// <summary>
    /// The plate's top is at -4.5 and the box reaches half a unit below its centre, so the box must
    /// fall 4 units to touch. After 50 steps and the two of Expect it has not arrived; after 120
    /// more it has passed through and left.
    /// </summary>
    [Fact]
    public void AFallingBodyIsNoticedByThePlateBelow()
    {
        var plate = new SceneObject("plate").AddComponent<BoxCollider>();
        plate.Transform.Position = new Vector3(0, -5, 0);
        (plate.IsTrigger, plate.Size) = (true, new Vector3(100, 1, 100));
        Listen(plate.SceneObject, "plate");
        Listen(Pieces.AddBox(new Vector3(30, 0, 0), 1).SceneObject, "box");
        host.Step(50);
        Expect();
        host.Step(120);
        Expect("plate + box", "box + plate", "plate - box", "box - plate");
    }

    /// <summary>
    /// Two host steps count as one here, so an event still counts when it comes a step after its
    /// cause.
    /// </summary>
    private void Step()
    {
        host.Step();
        host.Step();
    }

    /// <summary>
    /// Steps before it compares, so a caller just changes the scene and names the lines. Without
    /// arguments it demands silence.
    /// </summary>
    private void Expect(params string[] lines)
    {
        Step();
        Assert.Equal(lines, events);
        events.Clear();
    }

    private Collider AddVolume(string name, Vector3 position, float radius)
    {
        var node = new SceneObject(name);
        node.Transform.Position = position;
        var collider = node.AddComponent<SphereCollider>(sphere => (sphere.IsTrigger, sphere.Radius) = (true, radius));
        Listen(node, name);
        return collider;
    }

    /// <summary>
    /// Needs a node that already has its collider, since it answers that collider. The name given
    /// here is the one that appears in the event lines.
    /// </summary>
    private Collider Listen(SceneObject node, string name)
    {
        node.Name = name;
        node.AddComponent<Listener>().Events = events;
        return node.GetComponent<Collider>()!;
    }

    private sealed class Listener : Component
    {
        public List<string> Events { get; set; } = [];

        public Action<string>? Heard { get; set; }

        protected internal override void OnTriggerEnter(Collider other) => Hear($"{Name} + {other.Name}");

        protected internal override void OnTriggerExit(Collider other) => Hear($"{Name} - {other.Name}");

        /// <summary>
        /// Writes the line before it calls Heard, so the line is kept even when the callback
        /// throws.
        /// </summary>
        private void Hear(string line)
        {
            Events.Add(line);
            Heard?.Invoke(line);
        }
    }
}
