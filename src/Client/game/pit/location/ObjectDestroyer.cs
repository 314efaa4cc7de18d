/// <summary>Destroys the bodies that enter it, a little later.</summary>
public sealed class ObjectDestroyer : LayerTrigger
{
    /// <summary>In seconds.</summary>
    [Stored] internal float _time = 0;

    protected override void Enter(Collider other)
    {
        if (other.SceneObject.GetComponent<RigidBody>() is { } body)
            Destroy(body.SceneObject, _time);
    }
}
