using ObrelEngine;
using SharedModel;

namespace ObjectsInteractionsModule;

/// <summary>Routes the mobs' zone reports to the interactive objects, and broadcasts each object's status changes.</summary>
public class BaseObjectsInteractionsManager : SharedObjectWithDisposeFlagCheck
{
    protected ISharedCommandsManager commandsManager_ = null!;

    public event Action<InteractiveObjectStatusChangedArgs>? OnObjectStatusChanged;

    public event Action? OnAllObjectsLoaded;

    /// <summary>True once a level has loaded.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Loads the objects of the current scene, replacing those of the previous one.</summary>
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
