using System.Numerics;
using ObrelEngine;

/// <summary>The camera's rig. It follows its target's position; one child node sets the tilt, the next one the distance.</summary>
public sealed class CameraMover : Component
{
    [Stored] internal Transform _cameraAngleAnchor = null!;
    [Stored] internal Transform _cameraDistanceAnchor = null!;
    [Stored] internal Transform? target_ = null;

    public event Action<Vector3>? OnCameraMoved;

    public void SetAngle(float angel) => _cameraAngleAnchor.EulerAngles = new Vector3(angel, 0, 0);

    public void SetDistance(float distance) => _cameraDistanceAnchor.LocalPosition = new Vector3(0, 0, -distance);

    protected override void LateUpdate()
    {
        if (!target_.Exists())
            return;
        Transform.Position = target_.Position;
        OnCameraMoved.SafeInvoke(Transform.Position);
    }
}
