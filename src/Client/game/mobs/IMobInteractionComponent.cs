namespace ObjectsInteractionsModule;

/// <summary>A part of a mob. None goes before another, and most have nothing to release.</summary>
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
    /// <returns>A zone to be used when all have been seen; the last answer counts.</returns>
    InteractiveZone? TryInterract(InteractiveZone zone, Action callback, Transform playerTransform, ref float closestDistance);
}

/// <summary>Decides whether an item in the mob's reach is gathered.</summary>
public interface IResourceGatherController : IMobInteractionComponent
{
    void TryGather(PortableItem? item);
}

public interface IMobInteractionViewController : IMobInteractionComponent
{
    /// <summary>The mob has begun to carry something, or has put the last item down.</summary>
    void SwitchItems();
}

public interface IMobMovementController : IMobInteractionComponent
{
    bool IsStanding { get; }
}
