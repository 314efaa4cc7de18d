/// <summary>What the player protects.</summary>
[Placeholder("scene components")]
public sealed class PlayerBase : Component
{
    [Stored] internal Transform _releasePoint = null!;
    [Stored] internal Transform _hitPoint = null!;
    [Stored] internal LocationProgressIndicator _progressIndicator = null!;

    /// <summary>
    /// Gives code outside the assembly the point, without letting it replace the reference.
    /// </summary>
    public Transform ReleasePoint => _releasePoint;
}
