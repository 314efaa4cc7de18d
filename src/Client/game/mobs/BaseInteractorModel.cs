using System.Numerics;
using GraphicsModelUtils;
using MobGraphics;
using ObrelBundles;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObjectsInteractionsModule;

/// <summary>A mob that can interact with interactive objects: the pit, which is an object of the scene, or a figure with a view of its own.</summary>
public class BaseInteractorModel : DisposableObjectWithComponents<BaseInteractorModel, IMobInteractionComponent>
{
    public readonly MobViewController? MobViewController;
    public readonly int MobId;
    public readonly Context Context;
    public MobInteractionsController? MobInteractionsController;

    private readonly SceneObject? playerOnScene_;

    public BaseInteractorModel(MobGenerationArgs args)
    {
        IsPlayer = args.IsPlayer;
        MobViewController = args.MobViewController;
        Context = args.Context;
        MobId = args.Id;
        if (string.IsNullOrEmpty(args.SceneName))
        {
            LoadView(args);
            return;
        }

        playerOnScene_ = Scenes.Find(args.SceneName);
        OnMobViewLoaded();
    }

    public bool IsPlayer { get; }

    /// <summary>The anchor of the first carried item.</summary>
    public virtual Transform? DefaultItemAnchor { get; set; }

    /// <summary>Null while the mob's view loads, and after its level was unloaded.</summary>
    public Transform? Transform => (playerOnScene_.OrNone() ?? View?.Instance.OrNone())?.Transform;

    public Transform? MoneyAnchor => View?.GetAnchor("MoneyAnchor");

    /// <summary>The model that <see cref="LoadAnimationItem"/> has loaded.</summary>
    protected SceneObject? AnimationItem { get; private set; }

    private MobView? View => MobViewController?.View;

    /// <summary>Returns whether the mob is standing still. The pit has no movement controller or agent, so it always counts as standing.</summary>
    public bool IsStanding() =>
        IsPlayer && TryGetComponent<IMobMovementController>(out var movement, allowInheritance: true)
            ? movement.IsStanding
            : !OnTheMove(View?.NavMeshAgent);

    public static bool OnTheMove(NavMeshAgent? agent)
    {
        if (!agent.Exists())
            return false;
        if (agent.PathPending)
            return true;
        return agent.IsOnNavMesh && (agent.RemainingDistance > agent.StoppingDistance || (agent.HasPath && agent.Velocity != Vector3.Zero));
    }

    /// <summary>Returns the anchor for the next carried item.</summary>
    public Transform? GetItemAnchor() => MobInteractionsController?.TryGetItemAnchor(out var anchor) == true ? anchor : DefaultItemAnchor;

    /// <summary>Loads a model and attaches it to its anchor, hidden until an animation needs it. Does nothing for a row without a model.</summary>
    public void LoadAnimationItem(ItemModelEntry item)
    {
        if (!item.TryGetFullBundlePath(out var path))
            return;
        Context.GetSharedObject<FilesManager>().AddLoadBundleTask(path, file =>
        {
            if (file is null || View is not { } view || !RenderHierarchyUtils.TryInstantiate(file, out var instance))
                return;
            AnimationItem = instance;
            instance.Transform.SetParent(view.GetAnchor(item.Anchor.Entry?.TechTitle), keepWorld: false);
            instance.Transform.LocalPosition = Vector3.Zero;
            instance.Transform.LocalRotation = Quaternion.Identity;
            instance.SetActive(false);
        });
    }

    protected virtual void MobViewLoadedHandler(MobGenerationArgs args)
    {
        OnMobViewLoaded();

        // Animation moves the mob, so it must go on where nobody looks.
        foreach (var animator in View?.AnimatorController.TargetAnimators ?? [])
            animator.SetCullingMode(AnimatorCulling.Always);
        args.OnLoaded.SafeInvoke(this);
    }

    /// <summary>
    /// Called when the view is ready. It runs inside this class's constructor for an object of the scene, and for a view whose files are in
    /// memory.
    /// </summary>
    protected virtual void OnMobViewLoaded()
    {
    }

    protected virtual void OnAnimationEventHandler(string eventName)
    {
    }

    protected override void OnDispose() => MobViewController?.Dispose();

    private void LoadView(MobGenerationArgs args)
    {
        MobViewController?.Load(new MobLoadArgs { callback = () => MobViewLoadedHandler(args) });
        if (View?.AnimatorController is { } animations)
            Subscribe(() => animations.OnAnimationEvent += OnAnimationEventHandler, () => animations.OnAnimationEvent -= OnAnimationEventHandler);
    }
}
