/// <summary>A shot that follows its target.</summary>
[Placeholder("scene components")]
public sealed class Projectile : Component
{
    /// <summary>Hidden on arrival.</summary>
    [Stored] internal SceneObject? _body = null;
    [Stored] internal SceneObject? _trail = null;

    /// <summary>Seconds from the arrival to the end of the object.</summary>
    [Stored] internal float _destroyDelay = 0;
}
