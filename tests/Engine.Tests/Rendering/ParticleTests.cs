/*
 * Checks when and where a ParticleSystem gives birth: in bursts after each activation, by distance
 * along a path, and by rate within a duration and a limit. Each test sets up one system, steps a
 * headless host and reads AliveCount or the particles' positions. Lives are chosen short where
 * particles should run out and long where a death would spoil the count.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Rendering;

public class ParticleTests
{
    [Fact]
    public void AnEffectFromAPoolStartsEachTimeWhereItWasPut()
    {
        using var host = TestHost.Start();
        var effect = new SceneObject("Effect");
        effect.SetActive(false);
        var particles = effect.AddComponent<ParticleSystem>();
        particles.Burst = 5;
        particles.Life = new Vector2(0.2f, 0.3f);
        for (int use = 1; use <= 3; use++)
        {
            effect.SetActive(true);
            // Placed after the activation, as a user of a pool does. A burst born inside SetActive
            // would still sit at the old place.
            effect.Transform.Position = new Vector3(use, 0, 0);
            host.Step();
            Assert.Equal(5, particles.AliveCount);
            Assert.Equal(use, particles.Particles[0].Position.X);

            // Born particles stay where they are.
            effect.Transform.Position = new Vector3(50, 0, 0);
            host.Step();
            Assert.Equal(use, particles.Particles[0].Position.X);
            // The second use runs until its particles have died, the others are cut off while some
            // still live. The next use must start afresh after either ending.
            host.Step(use == 2 ? 20 : 1);
            effect.SetActive(false);
            Assert.Equal(0, particles.AliveCount);
        }
    }

    /// <summary>
    /// Two particles a unit put one at each half unit, so a path of 2.25 gives four. In 16 frames a
    /// step covers just 0.14 units, and the distance has to add up across frames; in one frame all
    /// four must be spread along the way.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(16)]
    public void ATrailIsEvenlySpacedAtAnySpeedAndEndsWhenItsObjectStands(int frames)
    {
        using var host = TestHost.Start();
        var trail = new SceneObject("Shot").AddComponent<ParticleSystem>();
        (trail.Loops, trail.RateOverDistance, trail.Life) = (true, 2, new Vector2(9));
        // Lets the system take its starting place before it moves.
        host.Step();
        for (int frame = 1; frame <= frames; frame++)
        {
            trail.Transform.Position = new Vector3(2.25f * frame / frames, 0, 0);
            host.Step();
        }

        // Standing still must add none, not even for the 0.25 units left over.
        host.Step(5);
        Assert.Equal([0.5f, 1, 1.5f, 2], trail.Particles.ToArray().Select(particle => MathF.Round(particle.Position.X, 3)).Order());
    }

    [Fact]
    public void TheRateHoldsOverTheDurationAndNeverExceedsTheLimit()
    {
        using var host = TestHost.Start();
        var particles = new SceneObject("Effect").AddComponent<ParticleSystem>();
        particles.Rate = 60;
        particles.Duration = 0.5f;
        particles.Life = new Vector2(9, 9);
        particles.Limit = 25;
        // A rate of 60 means about one birth in each 1/60 second.
        host.Step(13);
        Assert.InRange(particles.AliveCount, 11, 12);
        // The duration would allow 60 * 0.5 = 30, so here it is the limit that stops at 25.
        host.Step(60);
        Assert.Equal(25, particles.AliveCount);
        // With room again but the duration over, no more may be born. Lives of 9 seconds keep
        // deaths out of the count.
        particles.Limit = 100;
        host.Step(60);
        Assert.Equal(25, particles.AliveCount);
    }
}
