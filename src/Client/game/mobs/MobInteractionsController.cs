/*
 * Turns a physics query around the mob into enter and leave notices, once per engine update. Zones
 * used in the last pass start out as candidates for leaving; the interaction processor decides
 * which zones in reach are used, and using one takes it off that list. What remains is reported as
 * left. Init must run first, as it sets the mob and subscribes to the update, and InitControllers
 * then finds the components that make the decisions.
 */
using ObrelEngine.Infrastructure;

namespace ObjectsInteractionsModule;

/// <summary>
/// The player's sensor. In each frame it notifies the objects whose zones it is in or has left, and offers the items in reach to the gatherer.
/// </summary>
public sealed partial class MobInteractionsController : IMobInteractionComponent
{
    /// <summary>
    /// A mask with only bit 12 set (4096), not a layer number.
    /// </summary>
    private const int interactableLayer_ = 1 << 12;
    private const int MaxColliders = 500;

    /// <summary>
    /// Reused by each query; only the first count entries belong to the current pass, and later
    /// ones may be stale.
    /// </summary>
    private readonly Collider[] interactions_ = new Collider[MaxColliders];
    private readonly ObjectInteractionArgs objectInteractionArgs_ = new();
    private readonly HashSet<(int EntryId, int Zone)> cachedColliders_ = [];
    private readonly HashSet<(int EntryId, int Zone)> collidersToRemove_ = [];

    /// <summary>One callback for all zones, since a new one for each would allocate in every frame.</summary>
    private readonly Action interactWithOfferedZone_;
    private InteractiveZone? offeredZone_;

    private BaseInteractorModel mobModel_ = null!;
    private BaseObjectsInteractionsManager objectsInteractionsManager_ = null!;
    private IMobInteractionViewController? mobInteractionViewController_;
    private IResourceGatherController? resourceGatherController_;
    private IInteractionProcessor? interactionProcessor_;
    private IDisposable? subscription_;

    public MobInteractionsController() => interactWithOfferedZone_ = () => InteractWithPoint(offeredZone_!);

    public void Init(BaseInteractorModel master)
    {
        objectInteractionArgs_.MobModel = mobModel_ = master;
        objectsInteractionsManager_ = master.Context.GetSharedObject<BaseObjectsInteractionsManager>();
        subscription_ = master.Context.events.Subscribe<EngineUpdateEvent>(CheckInteractiveZones);
    }

    /// <summary>Finds the mob's other components, once all are added.</summary>
    public void InitControllers()
    {
        // Any of these may be null. Without a processor no zone is used, and without a gatherer no
        // item is offered.
        resourceGatherController_ = mobModel_.GetComponent<IResourceGatherController>(allowInheritance: true);
        mobInteractionViewController_ = mobModel_.GetComponent<IMobInteractionViewController>(allowInheritance: true);
        interactionProcessor_ = mobModel_.GetComponent<IInteractionProcessor>(allowInheritance: true);
    }

    public void Dispose()
    {
        subscription_?.Dispose();
        subscription_ = null;
    }

    private void CheckInteractiveZones()
    {
        // With no transform the pass is skipped whole, so zones already entered are not reported
        // as left.
        if (mobModel_.Transform.OrNone() is not { } player)
            return;
        // If A and B were in use and only A is used now, B alone stays in this set and is told
        // that the mob left.
        foreach (var id in cachedColliders_)
            collidersToRemove_.Add(id);

        var radius = QuarnInteractionsUtils.GetInteractionRadius(mobModel_.Context);
        var count = Physics.OverlapSphere(player.Position, radius, interactions_, interactableLayer_);
        var closestDistance = float.MaxValue;
        InteractiveZone? chosen = null;
        foreach (var collider in interactions_.AsSpan(0, count))
        {
            // The shared callback reads this field, so it must be set before the processor is
            // called and is only right during that call.
            offeredZone_ = collider.SceneObject.GetComponent<InteractiveZone>();
            if (offeredZone_.Exists() && offeredZone_.InteractionComponent.Exists())
                chosen = interactionProcessor_?.TryInterract(offeredZone_, interactWithOfferedZone_, player, ref closestDistance);
            resourceGatherController_?.TryGather(collider.SceneObject.GetComponent<PortableItem>());
        }

        if (chosen is not null)
            InteractWithPoint(chosen);
        LeaveUnseenZones();
    }

    private void InteractWithPoint(InteractiveZone zone)
    {
        // A zone in use is notified again in each pass, not just on entry.
        cachedColliders_.Add(zone.Id);
        collidersToRemove_.Remove(zone.Id);
        Tell(zone.InteractionComponent.EntryId, isOverlapping: true);
    }

    private void LeaveUnseenZones()
    {
        foreach (var id in collidersToRemove_)
        {
            cachedColliders_.Remove(id);
            Tell(id.EntryId, isOverlapping: false);
        }

        collidersToRemove_.Clear();
    }

    /// <summary>
    /// One argument object serves all notices, so a receiver that keeps it will see its values
    /// change.
    /// </summary>
    private void Tell(int objectId, bool isOverlapping)
    {
        (objectInteractionArgs_.Id, objectInteractionArgs_.IsOverlapping) = (objectId, isOverlapping);
        objectsInteractionsManager_.Interact(objectInteractionArgs_);
    }
}
