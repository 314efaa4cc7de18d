/// <summary>Grabs each <see cref="LocationObject"/> that enters, once.</summary>
public sealed class ObjectCounter : LayerTrigger
{
    /// <summary>
    /// Entries are not removed on exit, so an object that leaves and comes back is not grabbed
    /// again.
    /// </summary>
    private readonly HashSet<LocationObject> _registredObjets = [];

    public event Action<LocationObject>? OnObjectRegister;

    protected override void Enter(Collider other)
    {
        if (other.SceneObject.GetComponent<LocationObject>() is not { } found || !_registredObjets.Add(found))
            return;
        // Grabbing comes first, so listeners find IsGrabed already true.
        found.Grab();
        OnObjectRegister?.Invoke(found);
    }
}
