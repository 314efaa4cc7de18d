using System.Diagnostics.CodeAnalysis;
using ConditionsSharedLogic;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;

namespace Conditions;

/// <summary>
/// The reading half of the condition engine: watches the counters and the active objects in the player's state, checks each object
/// whose counters changed, and describes conditions to screens.
/// </summary>
public sealed class ConditionsSharedModelHandler : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Counters that no active object needs any more, queued for removal.</summary>
    public readonly Queue<ConditionCounterSharedModel> obsoleteCounters = new();

    /// <summary>The counters, keyed by condition type and object id, as is {objectsCache_}.</summary>
    private readonly CachedIntMap<ConditionCounterSharedModel> countersCache_ = new();
    private readonly CachedIntListMap<ConditionalObjectsEntry> objectsCache_ = new();
    private readonly Queue<ConditionCounterSharedModel> dirtyCounters_ = new();
    private readonly Queue<int> dirtyObjects_ = new();
    private ConditionsTrackersController trackersController_ = null!;
    private ITimeManager timeManager_ = null!;
    private ISharedModelManager manager_ = null!;
    private DisposableList? watching_;

    /// <summary>Reads the existing counters and active objects, and observes them from now on. A second call starts afresh.</summary>
    public void ManageModel()
    {
        Forget();
        watching_ = new DisposableList();
        var counters = manager_.GetMap<ConditionCounterSharedModel>();
        watching_.AddDisposable(new RecordSubscriptions<ConditionCounterSharedModel>(
            counters, counter => counter.StatusChangedEvent.Subscribe(args => HandleCounter(args.sender))));
        watching_.AddDisposable(counters.ManageNowAndNew(ManageCounters));
        watching_.AddDisposable(manager_.GetMap<ConditionalObjectSharedModel>().ManageNowAndNew(ManageObjects));
    }

    /// <summary>Re-checks the objects that may have changed, which calls their handlers. Returns false if nothing was dirty.</summary>
    public bool UpdateObjects()
    {
        var any = dirtyCounters_.Count + dirtyObjects_.Count > 0;
        while (dirtyCounters_.TryDequeue(out var counter))
            if (TryGetObjectByCounter(counter, out var entries))
                foreach (var entry in entries)
                    MarkObjectDirty(entry.Id);
        while (dirtyObjects_.TryDequeue(out var id))
            if (context.content!.TryGet(id, out ConditionalObjectsEntry? entry))
                entry.Fulfilled = CheckObject(entry);
        return any;
    }

    public void MarkObjectDirty(int entryId)
    {
        if (!dirtyObjects_.Contains(entryId))
            dirtyObjects_.Enqueue(entryId);
    }

    /// <summary>Gets the active objects that depend on this counter. Returns false if there are none.</summary>
    public bool TryGetObjectByCounter(ConditionCounterSharedModel counter, [NotNullWhen(true)] out List<ConditionalObjectsEntry>? entries) =>
        TryGetObjects(
            counter.ConditionTypeId, ObjectKey(context.content!.Get<ConditionTypesEntry>(counter.ConditionTypeId), counter.ObjectId), out entries);

    public void ClearCache(int typeId, int objectId) => countersCache_.TryRemove(typeId, objectId);

    public long GetStatusFromCache(ConditionsEntry condition) => GetStatusFromCache(condition.ConditionType.Id, condition.ObjectId);

    public long GetStatusFromCache(int conditionType, int? entryId) => trackersController_.GetStatusFromCache(conditionType, entryId);

    public long GetStatusFromCache(IConditionStatusTracker tracker, int? entryId) =>
        GetStatusFromCache(trackersController_.GetTrackerType(tracker), entryId);

    public string GetConditionKey(IConditionStatusTracker tracker) => trackersController_.GetConditionKey(tracker);

    public bool CheckCondition(ConditionsEntry condition) =>
        ConditionsSharedLogicUtils.CheckCondition(SharedConditionArgs.Condition(manager_, timeManager_, condition));

    public bool CheckObject(ConditionalObjectsEntry entry) =>
        !ConditionsSharedLogicUtils.HasConditions(entry)
        || ConditionsSharedLogicUtils.CheckObject(SharedConditionArgs.Object(manager_, timeManager_, entry));

    /// <summary>The condition's counter; for a relative condition, what it has gained since its object was activated.</summary>
    public long GetStatus(ConditionsEntry condition) =>
        countersCache_.TryGetValue(condition.ConditionType.Id, ObjectKey(condition), out var counter)
        && ConditionsSharedLogicUtils.TryGetStartingStatus(condition, manager_, out var start)
            ? counter.Status - start
            : 0;

    /// <summary>The condition's text, with its object's name, its threshold and the player's progress filled in.</summary>
    public string GetTitle(ConditionsEntry condition)
    {
        var count = Math.Min(GetStatusFromCache(condition), condition.Status);
        var template = string.IsNullOrEmpty(condition.Description) ? condition.type?.Title ?? "" : condition.Description;
        return template
            .Replace("%objectId%", trackersController_.GetObjectName(condition))
            .Replace("%status%", condition.Status.ToString())
            .Replace("%count%", count.ToString());
    }

    /// <summary>Gets the values for a progress bar. A condition that counts nothing is at 0 or 1 of 1.</summary>
    /// <param name="customProgressOnly">Succeeds only when the tracker supplies its own values.</param>
    public bool TryGetCounterValues(ConditionsEntry condition, out long current, out long max, bool customProgressOnly = false)
    {
        if (trackersController_.GetCustomProgress(condition, out current, out max))
            return true;
        if (customProgressOnly)
            return false;

        if (trackersController_.IsCounterCondition(condition))
        {
            ConditionsSharedLogicUtils.TryGetStartingStatus(condition, manager_, out var start);
            (current, max) = (GetStatusFromCache(condition) - start, condition.Status);
        }
        else
        {
            (current, max) = (CheckCondition(condition) ? 1 : 0, 1);
        }

        return true;
    }

    /// <summary>Compares a report with the stored counter. Called for every report of every second, so it only looks into the caches.</summary>
    internal ConditionStatusState ActualizeStatus(int typeId, int entryId, long status) =>
        !TryGetObjects(typeId, entryId, out _) ? ConditionStatusState.Obsolete
        : !countersCache_.TryGetValue(typeId, entryId, out var counter) ? ConditionStatusState.New
        : counter.Status == status ? ConditionStatusState.Same
        : ConditionStatusState.Modified;

    protected override void Initialize()
    {
        manager_ = GetSharedObject<ISharedModelManager>();
        trackersController_ = GetSharedObject<ConditionsTrackersController>();
        timeManager_ = GetSharedObject<ITimeManager>();
    }

    protected override void OnDispose() => Forget();

    private static int ObjectKey(ConditionsEntry condition) => ObjectKey(condition.type, condition.ObjectId);

    private static int ObjectKey(ConditionTypesEntry? type, int objectId) => type is { HasObjectId: false } ? 0 : objectId;

    private bool TryGetObjects(int typeId, int objectId, [NotNullWhen(true)] out List<ConditionalObjectsEntry>? entries) =>
        objectsCache_.TryGetValue(typeId, objectId, out entries) && entries.Count > 0;

    private void Forget()
    {
        watching_?.Dispose();
        watching_ = null;
        countersCache_.Dispose();
        objectsCache_.Dispose();
        obsoleteCounters.Clear();
        dirtyObjects_.Clear();
        dirtyCounters_.Clear();
    }

    private void ManageCounters(ConditionCounterSharedModel counter, bool removed)
    {
        if (removed)
        {
            ClearCache(counter.ConditionTypeId, counter.ObjectId);
            return;
        }

        countersCache_.Set(counter.ConditionTypeId, counter.ObjectId, counter);
        HandleCounter(counter);
    }

    private void HandleCounter(ConditionCounterSharedModel counter)
    {
        dirtyCounters_.Enqueue(counter);
        trackersController_.TryUpdate();
    }

    private void ManageObjects(ConditionalObjectSharedModel node, bool removed)
    {
        if (!context.content!.TryGet(node.ConditionalObjectId, out ConditionalObjectsEntry? entry))
            return;
        if (removed)
            RemoveObject(entry);
        else if (entry.Conditions.HasItems)
            ManageObjectConditions(node, entry);
        MarkObjectDirty(entry.Id);
        trackersController_.TryUpdate();
    }

    private void ManageObjectConditions(ConditionalObjectSharedModel node, ConditionalObjectsEntry entry)
    {
        var starts = manager_.GetChildren<ConditionSharedModel>(node.Id);
        var relativeCount = 0;
        var startsMatch = true;
        foreach (var condition in entry.Conditions)
        {
            var (typeId, objectId) = (condition.ConditionType.Id, ObjectKey(condition));
            if (!objectsCache_.Contains(typeId, objectId, entry))
                objectsCache_.Add(typeId, objectId, entry);
            if (!countersCache_.Contains(typeId, objectId))
                trackersController_.TryActualize(condition);
            if (condition.type is not { Relative: 1 })
                continue;
            relativeCount++;
            startsMatch &= starts.GetValueOrDefault(RecordKey.Of(condition.Id))?.ConditionTypeId == typeId;
        }

        // The tables have changed since the object was activated.
        if (!startsMatch || relativeCount != starts.Count)
            trackersController_.SyncActivatedObject(entry, refresh: true);
    }

    private void RemoveObject(ConditionalObjectsEntry entry)
    {
        foreach (var condition in entry.Conditions)
            objectsCache_.TryRemove(condition.ConditionType.Id, ObjectKey(condition), entry);
        foreach (var counter in manager_.GetNodes<ConditionCounterSharedModel>().Values)
        {
            if (counter.MarkedForRemove || TryGetObjectByCounter(counter, out _))
                continue;
            counter.MarkedForRemove = true;
            obsoleteCounters.Enqueue(counter);
        }
    }
}
