/*
 * Checks that a rotation constraint and a look-at constraint follow the mean of their sources and
 * drop a source that is destroyed. Both share the same two sources, and their results are read
 * after a host step.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Rendering;

public class ConstraintTests
{
    [Fact]
    public void TurnsWithTheMeanOfItsLivingSources()
    {
        using var host = TestHost.Start();
        var turned = new SceneObject("Bar").AddComponent<RotationConstraint>();
        var looking = new SceneObject("Eye").AddComponent<LookAtConstraint>();
        var left = new SceneObject("Left").Transform;
        var right = new SceneObject("Right").Transform;
        left.EulerAngles = new Vector3(0, 10, 0);
        // The negated quaternion is the same turn of 50 degrees. Summed without matching signs,
        // the two would nearly cancel instead of giving 30.
        right.Rotation = -Quaternion.CreateFromYawPitchRoll(50 * MathF.PI / 180, 0, 0);
        left.Position = new Vector3(-2, 0, 2);
        // The mean place is (2, 0, 2), which lies at 45 degrees; with the left source alone it is
        // (-2, 0, 2), at -45 or 315.
        right.Position = new Vector3(6, 0, 2);
        foreach (var constraint in new Constraint[] { turned, looking })
        {
            constraint.AddSource(new ConstraintSource(left, 1));
            constraint.AddSource(new ConstraintSource(right, 1));
        }

        host.Step();
        Assert.Equal(30, turned.Transform.EulerAngles.Y, 1e-2f);
        Assert.Equal(45, looking.Transform.EulerAngles.Y, 1e-2f);
        EngineObject.DestroyNow(right.SceneObject);
        host.Step();
        Assert.Equal(10, turned.Transform.EulerAngles.Y, 1e-2f);
        Assert.Equal(315, looking.Transform.EulerAngles.Y, 1e-2f);
    }
}
