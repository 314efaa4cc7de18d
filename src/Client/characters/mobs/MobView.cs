using AnimationsModule;
using ObrelEngine;

namespace MobGraphics;

/// <summary>A mob as it is seen: rig, models on its anchors, animator and agent. It loads nothing, and hands each asset to its components.</summary>
public sealed class MobView : ObjectWithComponents<MobView, MobViewComponent>
{
    public readonly Context context;
    public readonly MobViewModel model;

    public MobView(Context context, MobViewModel model)
    {
        this.context = context;
        this.model = model;
        AddAllComponents(context.assemblyScanner);
        Rig = GetComponent<RigMobViewComponent>()!;
        Animation = GetComponent<AnimatorMobViewComponent>()!;
        Hierarchy = GetComponent<HierarchyMobViewComponent>()!;
        Navigation = GetComponent<NavmeshMobViewComponent>()!;
        Reload();
    }

    public event Action? Combined;

    public ObservableList<MobAsset> Assets => model.assets;

    /// <summary>The rig. None before it has arrived, when its bundle is of no use, and once it was destroyed.</summary>
    public SceneObject? Instance => Rig.Instance;

    public Animator? Animator => Animation.animator.OrNone();

    /// <summary>A new one after each <see cref="Reload"/>, as <see cref="AnimatorModel"/> is.</summary>
    public AnimatorOverrideStatesController AnimatorController => Animation.controller;

    public AnimatorModel AnimatorModel => Animation.model;

    /// <summary>None until <see cref="InitNavmesh"/> has found ground.</summary>
    public NavMeshAgent? NavMeshAgent => Navigation.NavMeshAgent.OrNone();

    internal RigMobViewComponent Rig { get; }

    internal AnimatorMobViewComponent Animation { get; }

    private HierarchyMobViewComponent Hierarchy { get; }

    private NavmeshMobViewComponent Navigation { get; }

    /// <summary>Destroys all instances. The next combining makes them anew.</summary>
    public void Reload()
    {
        DestroyInstances();
        foreach (var component in SortedComponents!)
            component.OnReload();
    }

    /// <summary>Takes in the assets that are new, the rig first.</summary>
    /// <param name="shouldRebind">The animator looks for its nodes again.</param>
    public void Combine(bool shouldRebind)
    {
        model.shouldRebind_ = shouldRebind;
        Assets.Sort();
        for (var i = 0; i < Assets.Count; i++)
        {
            if (!Assets[i].added)
                Offer(Assets[i]);
        }

        Animation.FinishCombining();
        Combined.SafeInvoke();
    }

    /// <summary>Plays the clip once, and then stands idle.</summary>
    public bool Play(string animationName) => Play(new AnimationArgs { stateName = animationName, allowIdleFallback = true });

    public bool Play(AnimationArgs args) => Animation.Play(args);

    public void Run(float speed) => AnimatorModel.WalkSpeed = speed;

    /// <summary>The node of this name, in whatever case; else <paramref name="parent"/>.</summary>
    /// <param name="parent">Look only in the asset whose instance this is.</param>
    public Transform? GetAnchor(string? anchorName, Transform? parent = null) => Hierarchy.GetAnchor(anchorName, parent);

    public void SetLayer(int layer)
    {
        foreach (var asset in Assets)
            asset.transform?.SetLayer(layer);
    }

    public void InitNavmesh() => Navigation.InitNavmesh();

    public void DisableShadows()
    {
        foreach (var renderer in Rig.FindAll<Renderer>(includeInactive: false))
            renderer.CastsShadows = false;
    }

    /// <summary>From now on the mob stands with the clip of this tag, if it has one.</summary>
    public void TrySetIdle(string tag) => Animation.TrySetIdle(tag);

    public void StripColliders()
    {
        foreach (var collider in Rig.FindAll<Collider>(includeInactive: true))
            EngineObject.Destroy(collider);
    }

    public override void Dispose()
    {
        DestroyInstances();
        base.Dispose();
    }

    private void DestroyInstances()
    {
        foreach (var asset in Assets)
            asset.DestroyInstance();
    }

    private void Offer(MobAsset asset)
    {
        foreach (var component in SortedComponents!)
        {
            if (component.Combine(asset))
                break;
        }

        asset.added = true;
    }
}
