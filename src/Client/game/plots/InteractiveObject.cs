using System.Numerics;
using ObjectsInteractionsContentModule;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;

namespace ObjectsInteractionsModule;

public interface IInteractiveObjectComponent : IComponent<InteractiveObject>, IComparable<IInteractiveObjectComponent>;

/// <summary>
/// A place of the level that reacts to mobs that stand in its zones. It waits until its blockers are completed, and ticks ten times a second
/// while it is active. Its status is part of the player's state.
/// </summary>
[CachedType(CachedTypeMode.Normal)]
public class InteractiveObject : DisposableObjectWithComponents<InteractiveObject, IInteractiveObjectComponent>
{
    protected readonly Context context_;
    protected readonly ISharedModelManager modelManager_;
    protected readonly ISharedCommandsManager commandsManager_;
    protected readonly QuarnInteractiveObjectsManager objectsInteractionsManager_;
    protected readonly ObjectsInteractionsSettingsEntry? settings_;
    protected BaseInteractorModel? currentInteractor_;

    /// <summary>True when the player was already standing here as the object became active, and has not left since.</summary>
    protected bool hasInteractorBeforeActivation_;
    protected bool isInteractableWithPlayerOnly_;

    /// <summary>The mobs in the zones, by mob id, in order of arrival.</summary>
    private readonly OrderedDictionary<int, BaseInteractorModel> interactors_ = [];

    public InteractiveObject(Context context, int id, InteractiveObjectsTypesEnum type)
    {
        context_ = context;
        Id = id;
        Type = type;
        modelManager_ = context.GetSharedObject<ISharedModelManager>();
        commandsManager_ = context.GetSharedObject<ISharedCommandsManager>();
        objectsInteractionsManager_ = context.GetSharedObject<QuarnInteractiveObjectsManager>();
        if (!context.content!.TryGetSettings(out settings_))
            Exc.Report("Settings not found");

        var time = context.GetSharedObject<ITimeManager>();
        Subscribe(() => time.EachOneTenthSecondTick += EachTickHandler, () => time.EachOneTenthSecondTick -= EachTickHandler);
    }

    public int Id { get; }

    public InteractiveObjectsTypesEnum Type { get; }

    public bool IsActive { get; private set; }

    public ObjectInteractionComponent BaseComponent { get; private set; } = null!;

    public InteractiveObjectsEntry Entry { get; private set; } = null!;

    public InteractiveObjectsTypesEntry? TypeEntry { get; private set; }

    public int EntryId => Entry.Id;

    public InteractiveObjectStatus Status => StatusOf(Id);

    public Vector3 Position => BaseComponent.Transform.Position;

    public Transform? NPCInteractionAnchor => BaseComponent.NpcInteractionAnchor.OrNone()?.Transform;

    public bool HasPlayerInteractor => currentInteractor_ is { IsPlayer: true };

    public void Init(ObjectInteractionComponent component, InteractiveObjectsEntry entry)
    {
        BaseComponent = component;
        Entry = entry;
        TypeEntry = context_.content!.Get<InteractiveObjectsTypesEntry>((int)Type);
        if (TypeEntry is null)
            Exc.Report($"Can`t find interactive object type entry with id {Type}. Object Id {Id}");

        component.SetActive(component.BlockerObjects.Length == 0 || Status == InteractiveObjectStatus.Active);
        GenericInit();
        OnInit();
        UpdateObjects(Status == InteractiveObjectStatus.Completed);
        component.SetupZones();

        var manager = objectsInteractionsManager_;
        Subscribe(() => manager.OnAllObjectsLoaded += OnAllObjectsLoadedHandler, () => manager.OnAllObjectsLoaded -= OnAllObjectsLoadedHandler);
        Subscribe(() => manager.OnObjectStatusChanged += OnObjectStatusChangedHandler, () => manager.OnObjectStatusChanged -= OnObjectStatusChangedHandler);
    }

    /// <summary>Activates or deactivates the object. A player who is already standing here gets no ticks until he has left and come back.</summary>
    public void SetActive(bool value)
    {
        IsActive = value;
        hasInteractorBeforeActivation_ = HasPlayerInteractor;
        BaseComponent.SetActive(value);
        UpdateObjects(value);
        OnSetActive(value);
    }

    public void AddInteractor(ObjectInteractionArgs args)
    {
        var mob = args.MobModel;
        if (interactors_.TryAdd(mob.MobId, mob) && (mob.IsPlayer || !HasPlayerInteractor))
            currentInteractor_ = mob;
    }

    public void RemoveInteractor(ObjectInteractionArgs args)
    {
        var mob = args.MobModel;
        interactors_.Remove(mob.MobId);
        if (mob.IsPlayer)
            hasInteractorBeforeActivation_ = false;
        if (interactors_.Count == 0 || (isInteractableWithPlayerOnly_ && mob.IsPlayer))
        {
            currentInteractor_ = null;
            Reset();
        }
        else if (currentInteractor_ == mob)
        {
            currentInteractor_ = interactors_.GetAt(0).Value;
        }
    }

    public void RemoveInteractiveZones()
    {
        foreach (var zone in BaseComponent.InteractiveZones)
            zone.OrNone()?.SceneObject.SetActive(false);
    }

    public string GetMoneySpendSource() => BaseComponent.Type.ToString();

    public virtual void Update()
    {
    }

    public virtual void DebugBuild()
    {
    }

    protected override void OnDispose() => OnParentDispose();

    protected virtual void GenericInit()
    {
    }

    protected virtual void OnInit()
    {
    }

    protected virtual void OnParentDispose()
    {
    }

    protected virtual void OnEachTick()
    {
    }

    protected virtual void AllObjectsLoadedHandler()
    {
    }

    protected virtual void OnSetActive(bool value)
    {
    }

    /// <summary>Called when no relevant mob stands here any more.</summary>
    protected virtual void Reset()
    {
    }

    protected virtual void UpdateObjects(bool value)
    {
    }

    /// <summary>Called when the status of any object of the level changes.</summary>
    protected virtual void OnObjectStatusChangedHandler(InteractiveObjectStatusChangedArgs args)
    {
        var changedId = args.sender.EntryId;
        if (changedId == Id)
            OnThisObjectStatusChanged(args.oldValue, args.newValue);
        if (!TryCheckBlockers(out var isFree))
            return;

        // The command that activates an object waits for the running one, so an active object may still read as pending.
        if (isFree && !IsActive && Status == InteractiveObjectStatus.Pending && !BaseComponent.Locked)
            objectsInteractionsManager_.ActivateObject(Id);
        if (changedId == Id && args.newValue == (int)InteractiveObjectStatus.Completed)
            SetActive(false);
        OnObjectsStatusChanged(changedId);
    }

    protected virtual void OnObjectsStatusChanged(int objectId)
    {
    }

    protected virtual void OnThisObjectStatusChanged(int oldStatus, int newStatus)
    {
    }

    /// <summary>Returns an object's status; Pending if the player's state has no record of it.</summary>
    internal InteractiveObjectStatus StatusOf(int id) =>
        (InteractiveObjectStatus)(modelManager_.GetNode<InteractiveObjectSharedModel>(RecordKey.Of(id))?.Status ?? 0);

    /// <param name="isFree">True if it has blockers and all are completed.</param>
    private bool TryCheckBlockers(out bool isFree)
    {
        var blockers = BaseComponent.BlockerObjects;
        isFree = blockers.Length > 0;
        for (var i = 0; i < blockers.Length; i++)
        {
            if (!blockers[i].Exists())
            {
                Exc.Report($"Object with id {Id} has empty blocker object at index {i}");
                return false;
            }

            isFree &= StatusOf(blockers[i].EntryId) == InteractiveObjectStatus.Completed;
        }

        return true;
    }

    private void OnAllObjectsLoadedHandler()
    {
        UpdateObjects(Status == InteractiveObjectStatus.Completed);
        AllObjectsLoadedHandler();
    }

    private void EachTickHandler()
    {
        // An object outlives its scene until the next one has loaded.
        if (IsActive && !hasInteractorBeforeActivation_ && BaseComponent.Exists())
            OnEachTick();
    }
}

/// <summary>An object that needs a certain kind of component.</summary>
public class InteractiveObject<THierarchy>(Context context, int id, InteractiveObjectsTypesEnum type) : InteractiveObject(context, id, type)
    where THierarchy : ObjectInteractionComponent
{
    public THierarchy Hierarchy { get; private set; } = null!;

    protected override void GenericInit()
    {
        if (BaseComponent.OrNone() is THierarchy hierarchy)
            Hierarchy = hierarchy;
        else
            Exc.Report(ExcMap.RUNTIME_ERROR, $"Interaction component type mismatch: should be {typeof(THierarchy)}, actually {BaseComponent.GetType()}");
    }
}
