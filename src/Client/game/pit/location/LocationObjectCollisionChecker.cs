/// <summary>A trigger that keeps a list of the colliders inside it.</summary>
public sealed class LocationObjectCollisionChecker : LayerTrigger
{
    /// <summary>
    /// A collider that enters twice is listed twice, and each exit removes one occurrence.
    /// </summary>
    private readonly List<Collider> _colliders = [];

    public event Action<LocationObjectCollisionChecker, Collider>? OnAddCollider;

    public event Action<LocationObjectCollisionChecker, Collider>? OnRemoveCollider;

    public IReadOnlyList<Collider> Colliders => _colliders;

    protected override void Enter(Collider other)
    {
        // The list changes before the event is raised, here and in Exit, so a listener that reads
        // Colliders already sees the new state.
        _colliders.Add(other);
        OnAddCollider?.Invoke(this, other);
    }

    protected override void Exit(Collider other)
    {
        _colliders.Remove(other);
        OnRemoveCollider?.Invoke(this, other);
    }
}
