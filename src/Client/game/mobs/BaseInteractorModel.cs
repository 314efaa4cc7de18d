namespace ObjectsInteractionsModule;

/// <summary>A mob that can meet interactive objects: the pit, which is an object of the scene, or a figure with a view of its own.</summary>
public class BaseInteractorModel : DisposableObjectWithComponents<BaseInteractorModel, IMobInteractionComponent>
{
    public readonly int MobId;
    public readonly Context Context;
    public MobInteractionsController? MobInteractionsController;

    private readonly SceneObject? playerOnScene_;

    public BaseInteractorModel(MobGenerationArgs args)
    {
        IsPlayer = args.IsPlayer;
        Context = args.Context;
        MobId = args.Id;
        if (string.IsNullOrEmpty(args.SceneName))
            return;
        playerOnScene_ = Scenes.Find(args.SceneName);
        OnMobViewLoaded();
    }

    public bool IsPlayer { get; }

    /// <summary>Where the first carried item lies.</summary>
    public virtual Transform? DefaultItemAnchor { get; set; }

    /// <summary>None while its view loads, and after its level.</summary>
    public Transform? Transform => playerOnScene_.OrNone()?.Transform;

    /// <summary>The pit has no legs, and so always stands.</summary>
    public bool IsStanding() => !IsPlayer || GetComponent<IMobMovementController>(allowInheritance: true)?.IsStanding != false;

    /// <summary>Where the next carried item would lie.</summary>
    public Transform? GetItemAnchor() => MobInteractionsController?.TryGetItemAnchor(out var anchor) == true ? anchor : DefaultItemAnchor;

    /// <summary>For an object of the scene this runs inside the constructor.</summary>
    protected virtual void OnMobViewLoaded()
    {
    }
}
