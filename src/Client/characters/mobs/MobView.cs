using AnimationsModule;
using ObrelEngine;

namespace MobGraphics;

/// <summary>The visual side of a mob: rig, models on its anchors, animator and agent. It loads nothing, and hands each asset to its components.</summary>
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

    /// <summary>The rig's instance. Null before it is loaded, when its bundle is unusable, and after it was destroyed.</summary>
    public SceneObject? Instance => Rig.Instance;

    public Animator? Animator => Animation.animator.OrNone();

    /// <summary>The clip controller. <see cref="Reload"/> replaces it, as it does <see cref="AnimatorModel"/>.</summary>
    public AnimatorOverrideStatesController AnimatorController => Animation.controller;

    public AnimatorModel AnimatorModel => Animation.model;

    /// <summary>Null until <see cref="InitNavmesh"/> has found the navigation mesh.</summary>
    public NavMeshAgent? NavMeshAgent => Navigation.NavMeshAgent.OrNone();

    internal RigMobViewComponent Rig { get; }

    internal AnimatorMobViewComponent Animation { get; }

    private HierarchyMobViewComponent Hierarchy { get; }

    private NavmeshMobViewComponent Navigation { get; }

    /// <summary>Destroys all instances. The next <see cref="Combine"/> recreates them.</summary>
    public void Reload()
    {
        DestroyInstances();
        foreach (var component in SortedComponents!)
            component.OnReload();
    }

    /// <summary>Adds the new assets to the view, the rig first.</summary>
    /// <param name="shouldRebind">Rebinds the animator to the nodes.</param>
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

    /// <summary>Plays the clip once, then falls back to idle.</summary>
    public bool Play(string animationName) => Play(new AnimationArgs { stateName = animationName, allowIdleFallback = true });

    public bool Play(AnimationArgs args) => Animation.Play(args);

    public void Run(float speed) => AnimatorModel.WalkSpeed = speed;

    /// <summary>Returns the node of this name, ignoring case, or else <paramref name="parent"/>.</summary>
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

    /// <summary>Makes the clip of this tag the mob's idle clip, if it has such a clip.</summary>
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
