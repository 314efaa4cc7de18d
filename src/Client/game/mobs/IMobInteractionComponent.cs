namespace ObjectsInteractionsModule;

/// <summary>A component of a mob. By default all sort as equal and have nothing to release.</summary>
public interface IMobInteractionComponent : IComponent<BaseInteractorModel>, IComparable<IMobInteractionComponent>
{
    int IComparable<IMobInteractionComponent>.CompareTo(IMobInteractionComponent? other) => 0;

    void IRollPoolItem.OnRelease()
    {
    }

    void IDisposable.Dispose()
    {
    }
}

/// <summary>Decides how a zone that the mob has found is used.</summary>
public interface IInteractionProcessor : IMobInteractionComponent
{
    /// <param name="callback">Uses the zone now.</param>
    /// <returns>A zone to use after all zones have been offered, or null. The last result counts.</returns>
    InteractiveZone? TryInterract(InteractiveZone zone, Action callback, Transform playerTransform, ref float closestDistance);
}

/// <summary>A component that decides whether an item in the mob's reach is gathered.</summary>
public interface IResourceGatherController : IMobInteractionComponent
{
    void TryGather(PortableItem? item);
}

public interface IMobInteractionViewController : IMobInteractionComponent
{
    /// <summary>Called when the mob has begun to carry something, or has put the last item down.</summary>
    void SwitchItems();
}

public interface IMobMovementController : IMobInteractionComponent
{
    bool IsStanding { get; }
}
