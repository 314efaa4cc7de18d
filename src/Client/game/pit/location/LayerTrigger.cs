/// <summary>A trigger that reacts only to the colliders of one layer.</summary>
public abstract class LayerTrigger : Component
{
    [Stored] internal string _layerName = "";

    protected virtual void Enter(Collider other)
    {
    }

    protected virtual void Exit(Collider other)
    {
    }

    /// <summary>
    /// Sealed so that subclasses cannot bypass the layer check; they override Enter instead.
    /// </summary>
    protected sealed override void OnTriggerEnter(Collider other)
    {
        if (IsOnLayer(other))
            Enter(other);
    }

    protected sealed override void OnTriggerExit(Collider other)
    {
        if (IsOnLayer(other))
            Exit(other);
    }

    /// <summary>
    /// Resolves the name on each call and compares the layer of the collider's own object, not its
    /// parent's.
    /// </summary>
    private bool IsOnLayer(Collider other) => other.SceneObject.Layer == Layers.Number(_layerName);
}
