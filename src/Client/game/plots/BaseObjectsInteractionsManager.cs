using ObrelEngine;
using SharedModel;

namespace ObjectsInteractionsModule;

/// <summary>Where mobs report the zones that they stand in, and where objects hear of each other's status.</summary>
public class BaseObjectsInteractionsManager : SharedObjectWithDisposeFlagCheck
{
    protected ISharedCommandsManager commandsManager_ = null!;

    public event Action<InteractiveObjectStatusChangedArgs>? OnObjectStatusChanged;

    public event Action? OnAllObjectsLoaded;

    /// <summary>A level has loaded.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Takes up the objects of the loaded scene, in place of those of the last.</summary>
    public void TryLoadAllObjects()
    {
        LoadAllObjects();
        IsInitialized = true;
        OnAllObjectsLoaded.SafeInvoke();
    }

    public virtual void DisableAllObjects()
    {
    }

    public virtual void LoadAllObjects()
    {
    }

    public virtual void Interact(ObjectInteractionArgs args)
    {
    }

    public virtual bool TryFindObjectsOfType<T>(out T[] objects) where T : InteractiveObject
    {
        objects = [];
        return false;
    }

    public virtual bool TryFindObjectsWithType(InteractiveObjectsTypesEnum type, out InteractiveObject[] objects)
    {
        objects = [];
        return false;
    }

    protected override void Initialize()
    {
        commandsManager_ = GetSharedObject<ISharedCommandsManager>();
        AddDisposable(new RecordSubscriptions<InteractiveObjectSharedModel>(
            GetSharedObject<ISharedModelManager>().GetMap<InteractiveObjectSharedModel>(),
            record => record.StatusChangedEvent.Subscribe(args => OnObjectStatusChanged.SafeInvoke(args))));
        OnBaseInitialized();
    }

    protected virtual void OnBaseInitialized()
    {
    }
}
