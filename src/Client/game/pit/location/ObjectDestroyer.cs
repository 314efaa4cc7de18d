/// <summary>A trigger that destroys the rigid bodies that enter it, after a delay.</summary>
public sealed class ObjectDestroyer : LayerTrigger
{
    /// <summary>The delay, in seconds.</summary>
    [Stored] internal float _time = 0;

    protected override void Enter(Collider other)
    {
        if (other.SceneObject.GetComponent<RigidBody>() is { } body)
            Destroy(body.SceneObject, _time);
    }
}
