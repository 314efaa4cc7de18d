/*
 * Checks damping towards a goal by calling it frame after frame, with the velocity carried over by
 * reference from one call to the next.
 */
namespace Quarn.Engine.Tests.Values;

public class SmoothingTests
{
    [Theory]
    [InlineData(0.3f, 1 / 60f, 0)]
    [InlineData(0.3f, 0.5f, 0)]
    [InlineData(0, 1 / 60f, 0)]
    [InlineData(0.3f, 1 / 60f, 200)]
    public void ADampedValueArrivesWithoutSwingingOver(float time, float delta, float velocity)
    {
        float value = 0;
        // A frame of no length must not move the value, even with a velocity or a smoothing time
        // of 0.
        Assert.Equal(0, Smoothing.Damp(value, 10, ref velocity, time, 100, 0));
        for (float elapsed = 0; elapsed < 3; elapsed += delta)
        {
            float next = Smoothing.Damp(value, 10, ref velocity, time, 100, delta);
            // Neither back nor beyond the goal, even from a velocity of 200.
            Assert.InRange(next, value, 10);
            value = next;
        }

        Assert.Equal(10, value, 0.01f);
    }

    [Fact]
    public void TheTopSpeedHolds()
    {
        float value = 0, velocity = 0;
        for (int i = 0; i < 60; i++)
        {
            float next = Smoothing.Damp(value, 1000, ref velocity, 0.2f, 30, 1 / 60f);
            // At most 30 a second is 0.5 a frame.
            Assert.InRange(next - value, 0, 0.5001f);
            value = next;
        }

        Assert.InRange(value, 25, 30);
    }
}
