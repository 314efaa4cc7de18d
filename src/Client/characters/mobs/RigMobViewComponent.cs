/*
 * Creates the rig's instance from the rig asset and gives the other code access to its node and
 * components.
 */
using ObrelBundles;
using ObrelEngine.Utils;

namespace MobGraphics;

/// <summary>Instantiates the mob's rig.</summary>
[Id(1)]
public sealed class RigMobViewComponent() : MobViewComponent(1)
{
    private MobAsset? rig_;

    public CachedTransform? transform => rig_?.transform;

    public SceneObject? Instance => transform?.Instance.OrNone();

    public override bool Combine(MobAsset asset)
    {
        if (!asset.rig)
            return false;
        rig_ = asset;
        // The asset counts as taken even without a file or an instance; Instance then has nothing
        // to return.
        if (asset.file is null || !RenderHierarchyUtils.TryInstantiate(asset.file, out var instance))
            return true;
        asset.SetInstance(instance);
        master_.AnimatorModel.fallbackToIdle = true;
        master_.Animation.FindAnimator(force: false);
        return true;
    }

    /// <summary>Finds the components in the rig and in everything attached to it.</summary>
    internal List<T> FindAll<T>(bool includeInactive) where T : Component
    {
        // Without an instance the result is an empty list, not null.
        var found = new List<T>();
        Instance.OrNone()?.GetComponentsInChildren(found, includeInactive);
        return found;
    }
}
