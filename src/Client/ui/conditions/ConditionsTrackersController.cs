using ConditionsSharedLogic;
using ObrelEngine;
using ObrelEngine.Utils;
using SaveSystem;
using SharedCommand;
using SharedModel;

namespace Conditions;

/// <summary>
/// The writing half of the condition engine: stores the trackers' reports in the player's state, and activates the objects that providers
/// announce. Commands run synchronously, so updates can be re-entrant.
/// </summary>
public sealed class ConditionsTrackersController : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Newly announced objects whose first result waits for our commands.</summary>
    private readonly List<ConditionalObjectsEntry> objectsToFulfill_ = [];

    /// <summary>The last report of each counter since the last update.</summary>
    private readonly OrderedDictionary<(int TypeId, int EntryId), long> pendingStatuses_ = [];

    /// <summary>Our commands that have not run yet. Until they have, the stored counters are no basis for a comparison.</summary>
    private readonly HashSet<ISharedCommand> responsePending_ = [];
    private readonly List<IConditionalObjectProvider> providers_ = [];
    private readonly OrderedDictionary<string, StatusTrackerHolder> trackers_ = [];
    private readonly Dictionary<IConditionStatusTracker, StatusTrackerHolder> trackersByTracker_ = [];
    private SharedCommandsManager sharedCommandsManager_ = null!;
    private ConditionsSharedModelHandler sharedModelHandler_ = null!;
    private ISharedModelManager manager_ = null!;
    private bool started_;
    private bool allowUpdate_;
    private bool updatePending_;

    public event Action? Started;

    /// <summary>Raised after an update that stored a status or re-checked an object.</summary>
    public event Action? Updated;

    /// <summary>Starts tracking. Call it when the player's state has been loaded; later loads are handled automatically.</summary>
    public void Start()
    {
        if (started_)
            return;
        started_ = true;
        if (TryGetSharedObject(out SaveSystemController? saves))
            Subscribe(() => saves.OnDataLoaded += HandleReloaded, () => saves.OnDataLoaded -= HandleReloaded);

        providers_.AddRange(AssemblyScannerUtils.CreateInstances<IConditionalObjectProvider>(context.assemblyScanner));
        foreach (var provider in providers_)
        {
            provider.Deactivated += HandleDeactivated;
            provider.Activated += HandleActivated;
        }

        CreateTrackers();
        foreach (var provider in providers_)
            provider.Init(context);
        BeginTracking();
        Started.SafeInvoke();
    }

    /// <summary>Checks the objects whose counters changed and stores the new reports: now, or as soon as no command or load is changing the state.</summary>
    public void TryUpdate()
    {
        updatePending_ = !allowUpdate_ || sharedCommandsManager_.StateIsChanging || responsePending_.Count > 0;
        if (updatePending_)
            return;

        foreach (var entry in objectsToFulfill_)
            sharedModelHandler_.MarkObjectDirty(entry.Id);
        objectsToFulfill_.Clear();

        var changed = sharedModelHandler_.UpdateObjects();
        if (UpdateStatuses() || changed)
            Updated.SafeInvoke();
    }

    /// <summary>Activates the object in the player's state, and gives its handler the first result.</summary>
    /// <param name="refresh">Reactivates an object that is already active: its relative conditions then count from now.</param>
    public void SyncActivatedObject(ConditionalObjectsEntry entry, bool refresh)
    {
        if (refresh || !IsActive(entry.Id))
            Send(new ActivateConditionalObjectCommand(entry.Id));
        if (entry is not { virgin: true, fulfilledHandler: { } handler, obj: { } obj })
            return;
        if (responsePending_.Count > 0)
        {
            objectsToFulfill_.Add(entry);
            return;
        }

        var fulfilled = sharedModelHandler_.CheckObject(entry);
        if (fulfilled == entry.Fulfilled)
            handler(obj, fulfilled);
        else
            entry.Fulfilled = fulfilled;
    }

    /// <summary>Asks the condition's tracker to report its current status.</summary>
    public void TryActualize(ConditionsEntry condition) => HolderOf(condition)?.tracker.Actualize(condition.ObjectId);

    /// <summary>The stored status, or 0.</summary>
    public long GetStatusFromCache(int conditionType, int? entryId) =>
        manager_.GetNode<ConditionCounterSharedModel>(ConditionsContentUtils.GetKey(conditionType, entryId))?.Status ?? 0;

    public int GetTrackerType(IConditionStatusTracker tracker) => trackersByTracker_[tracker].id;

    public string GetConditionKey(IConditionStatusTracker tracker) => trackersByTracker_[tracker].entry?.KeyId ?? "";

    public string GetObjectName(ConditionsEntry entry) => HolderOf(entry)?.tracker.GetObjectName(entry.ObjectId) ?? "";

    public bool IsCounterCondition(ConditionsEntry condition) => HolderOf(condition) is { IsCounter: true };

    public bool GetCustomProgress(ConditionsEntry condition, out long current, out long max)
    {
        current = max = 0;
        return HolderOf(condition)?.tracker is IConditionCustomProgress custom && custom.GetProgress(condition, out current, out max);
    }

    protected override void Initialize()
    {
        sharedModelHandler_ = GetSharedObject<ConditionsSharedModelHandler>();
        sharedCommandsManager_ = GetSharedObject<SharedCommandsManager>();
        manager_ = GetSharedObject<ISharedModelManager>();
        sharedCommandsManager_.CommandExecuted += TryUpdate;
        sharedCommandsManager_.CommandFinished += HandleCommandFinished;
    }

    protected override void DisposeIfInitialized()
    {
        allowUpdate_ = false;
        var progress = 2;
        try
        {
            foreach (var provider in providers_)
            {
                provider.Activated -= HandleActivated;
                provider.Deactivated -= HandleDeactivated;
                provider.Dispose();
            }

            providers_.Clear();
            progress = 5;
            DisposeTrackers();
            sharedCommandsManager_.CommandExecuted -= TryUpdate;
            sharedCommandsManager_.CommandFinished -= HandleCommandFinished;
            progress = 10;
            if (context.content?.TryGetMap(typeof(ConditionalObjectsEntry), out var entries) == true)
                foreach (ConditionalObjectsEntry entry in entries.Values)
                    entry.Reset();
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "disposed ConditionsTrackersController with error. Progress stopped at " + progress, exc: exception);
        }
    }

    private void CreateTrackers()
    {
        foreach (var (key, type) in context.assemblyScanner.GetTypesMapByNameSafe<IConditionStatusTracker>())
        {
            var typeId = ConditionsContentUtils.GetTypeId(key, context.content!);
            if (typeId < 0)
                continue;
            var tracker = (IConditionStatusTracker)Activator.CreateInstance(type)!;
            var holder = new StatusTrackerHolder(tracker, typeId, context.content!.Get<ConditionTypesEntry>(typeId), HandleStatusChanged);
            trackers_.Add(key, holder);
            trackersByTracker_.Add(tracker, holder);
            tracker.StatusChanged += holder.HandleStatusChanged;
        }
    }

    /// <summary>The trackers report inside their <c>Init</c>; those reports wait for the first update.</summary>
    private void BeginTracking()
    {
        foreach (var holder in trackers_.Values)
            holder.tracker.Init(context);
        sharedModelHandler_.ManageModel();
        allowUpdate_ = true;
        TryUpdate();
    }

    private void DisposeTrackers()
    {
        foreach (var holder in trackers_.Values)
        {
            holder.tracker.StatusChanged -= holder.HandleStatusChanged;
            holder.tracker.Dispose();
        }

        trackersByTracker_.Clear();
        trackers_.Clear();
    }

    /// <summary>A load adds its records empty and fills them without events, so everything has to be read anew.</summary>
    private void HandleReloaded()
    {
        allowUpdate_ = false;
        DisposeTrackers();
        pendingStatuses_.Clear();
        CreateTrackers();
        BeginTracking();
    }

    private StatusTrackerHolder? HolderOf(ConditionsEntry condition) =>
        condition.type?.KeyId is { } key ? trackers_.GetValueOrDefault(key) : null;

    private bool IsActive(int objectId) => manager_.GetNode<ConditionalObjectSharedModel>(RecordKey.Of(objectId)) is not null;

    private void Send(ISharedCommand command)
    {
        responsePending_.Add(command);
        sharedCommandsManager_.Add(command);
    }

    private void TryUpdate(IBaseSharedCommand command)
    {
        if (updatePending_)
            TryUpdate();
    }

    /// <summary>Also called for a command that threw, which no other event reports.</summary>
    private void HandleCommandFinished(ISharedCommand command)
    {
        if (responsePending_.Remove(command) || updatePending_)
            TryUpdate();
    }

    private void HandleStatusChanged(ConditionStatusChangedArgs report)
    {
        pendingStatuses_[(report.conditionType.Id, report.entryId ?? 0)] = report.status;
        TryUpdate();
    }

    private void HandleActivated(int id, object? obj, ConditionalObjectFulfilledHandler? fulfilledHandler)
    {
        if (FindAnnounced(id) is not { Conditions.HasItems: true } entry)
            return;
        entry.obj = obj;
        entry.fulfilledHandler = fulfilledHandler ?? entry.fulfilledHandler;
        SyncActivatedObject(entry, refresh: false);
    }

    private void HandleDeactivated(int id)
    {
        if (FindAnnounced(id) is not { } entry)
            return;
        entry.Reset();
        if (IsActive(id))
            Send(new DeactivateConditionalObjectCommand(id));
    }

    private ConditionalObjectsEntry? FindAnnounced(int id)
    {
        var entry = context.content!.Get<ConditionalObjectsEntry>(id);
        if (entry is null)
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "unable to find conditional object " + id);
        return entry;
    }

    /// <summary>Sends one command with all changed statuses and all obsolete counters. Returns false if there are none.</summary>
    private bool UpdateStatuses()
    {
        // A handler of the objects' results may have added a command of ours. The update after it comes back here.
        if (responsePending_.Count > 0)
            return false;

        List<ConditionStatus>? statuses = null;
        foreach (var ((typeId, entryId), status) in pendingStatuses_)
        {
            if (sharedModelHandler_.ActualizeStatus(typeId, entryId, status) is not (ConditionStatusState.Modified or ConditionStatusState.New))
                continue;
            if (typeId == 0)
                Exc.Report(ExcMap.RUNTIME_ERROR, "Unknown condition type " + ContentLink<ConditionTypesEntry>.New(typeId));
            (statuses ??= []).Add(new ConditionStatus { TypeId = typeId, EntryId = entryId, Status = status });
        }

        pendingStatuses_.Clear();
        while (sharedModelHandler_.obsoleteCounters.TryDequeue(out var counter))
        {
            counter.MarkedForRemove = !sharedModelHandler_.TryGetObjectByCounter(counter, out _);
            if (!counter.MarkedForRemove)
                continue;
            sharedModelHandler_.ClearCache(counter.ConditionTypeId, counter.ObjectId);
            (statuses ??= []).Add(new ConditionStatus { TypeId = counter.ConditionTypeId, EntryId = counter.ObjectId, Remove = true });
        }

        if (statuses is null)
            return false;
        Send(new SetConditionStatusCommand(statuses));
        return true;
    }
}
