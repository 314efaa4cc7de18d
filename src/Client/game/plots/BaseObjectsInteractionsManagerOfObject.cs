/*
 * Holds the level's interactive objects in a map keyed by id, which a derived class has to fill,
 * and answers queries over it. Zone reports come in through Interact and become interactors of the
 * addressed object. Activation changes two things: the stored status, through a command, and the
 * live object, through SetActive. The two can differ for a while, so some queries read the status
 * and others IsActive.
 */
using System.Diagnostics.CodeAnalysis;
using QuarnSharedModule;

namespace ObjectsInteractionsModule;

/// <summary>Keeps the interactive objects of a level by their ids.</summary>
public abstract class BaseObjectsInteractionsManager<TInteractiveObject, TComponent> : BaseObjectsInteractionsManager
    where TInteractiveObject : InteractiveObject<TComponent>
    where TComponent : ObjectInteractionComponent
{
    protected readonly OrderedDictionary<int, TInteractiveObject> interactiveObjects_ = [];

    public override void Interact(ObjectInteractionArgs args)
    {
        // Reports that come before the first load, or that name an unknown id, are dropped.
        if (!IsInitialized || !interactiveObjects_.TryGetValue(args.Id, out var target))
            return;
        if (args.IsOverlapping)
            target.AddInteractor(args);
        else
            target.RemoveInteractor(args);
    }

    public virtual void ActivateObject(int id)
    {
        if (!interactiveObjects_.TryGetValue(id, out var target))
            return;
        // The command may wait for one that is still running, so Status can read Pending after
        // SetActive has already made IsActive true.
        SetStatus(id, InteractiveObjectStatus.Active);
        target.SetActive(true);
    }

    public override void DisableAllObjects()
    {
        // Disposing an object must not add or remove map entries, as that would break this
        // enumeration.
        foreach (var target in interactiveObjects_.Values)
            target.Dispose();
        interactiveObjects_.Clear();
    }

    public bool TryGetInteractiveObject(int id, [NotNullWhen(true)] out TInteractiveObject? found) =>
        interactiveObjects_.TryGetValue(id, out found);

    public override bool TryFindObjectsOfType<T>(out T[] objects)
    {
        objects = [.. interactiveObjects_.Values.OfType<T>()];
        return objects.Length > 0;
    }

    /// <param name="type"><see cref="InteractiveObjectsTypesEnum.None"/> matches any type.</param>
    /// <param name="checkActive">Only an active one.</param>
    public bool TryFindObjectWithType(InteractiveObjectsTypesEnum type, [NotNullWhen(true)] out InteractiveObject? found, bool checkActive)
    {
        // The first match in map order wins. Only this search treats None as a wildcard;
        // TryFindObjectsWithType compares it literally.
        found = interactiveObjects_.Values.FirstOrDefault(target =>
            (target.IsActive || !checkActive) && (type == InteractiveObjectsTypesEnum.None || target.Type == type));
        return found is not null;
    }

    public override bool TryFindObjectsWithType(InteractiveObjectsTypesEnum type, out InteractiveObject[] objects) =>
        TryFindAll(target => target.Type == type, out objects);

    public bool TryFindObjectsWithTypeOfStatus(InteractiveObjectsTypesEnum type, InteractiveObjectStatus status, out InteractiveObject[] objects) =>
        TryFindAll(target => target.Type == type && target.Status == status, out objects);

    public bool TryGetActivePoint(int id, [NotNullWhen(true)] out TComponent? component)
    {
        // Tests the stored status, not IsActive, so an object whose activation command is still
        // waiting is not found.
        component = interactiveObjects_.GetValueOrDefault(id) is { Status: InteractiveObjectStatus.Active } target ? target.Hierarchy : null;
        return component is not null;
    }

    /// <summary>Finds the objects that are blocked by this one and are not locked, by themselves or by another blocker.</summary>
    public bool TryGetActivatedInteractivePointsAfterUnlockPoint(int unlockPointID, out InteractiveObject[] objects)
    {
        // An unknown id leaves the key null, which matches nothing, so the result is false with an
        // empty array.
        var key = interactiveObjects_.GetValueOrDefault(unlockPointID)?.BaseComponent;
        return TryFindAll(WaitsForKey, out objects);

        // With blockers A and B and A as the key, a target matches while B is Pending, Active or
        // Completed, but not when B is Locked or null. A's own status is not checked.
        bool WaitsForKey(InteractiveObject target) =>
            key is not null
            && target.BaseComponent.OrNone() is { Locked: false, BlockerObjects: var blockers }
            && blockers.Contains(key)
            && blockers.All(blocker => blocker == key || (blocker is not null && target.StatusOf(blocker.EntryId) != InteractiveObjectStatus.Locked));
    }

    protected void SetStatus(int id, InteractiveObjectStatus status) => commandsManager_.Add(new SetInteractiveObjectStatusCommand(id, (int)status));

    protected override void OnDispose() => DisableAllObjects();

    private bool TryFindAll(Func<InteractiveObject, bool> fits, out InteractiveObject[] objects)
    {
        // The matches are copied to an array, so a caller may change the map while going through
        // them.
        objects = [.. interactiveObjects_.Values.Where(fits)];
        return objects.Length > 0;
    }
}
