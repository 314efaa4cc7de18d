/*
 * Puts the instances of model assets and carried mobs under the rig's nodes, and searches the
 * assets' instances for anchors. Combine tells the two apart by the asset's child and returns true
 * in either case, even if nothing could be instantiated, so the view offers the asset to no
 * further component. GetAnchor walks the assets in list order and returns the first match.
 */
using ObrelBundles;

namespace MobGraphics;

/// <summary>Attaches models and carried mobs to the rig, and finds anchors.</summary>
public sealed class HierarchyMobViewComponent() : MobViewComponent(3)
{
    public override bool Combine(MobAsset asset)
    {
        if (asset.child is not null)
        {
            AttachCarried(asset, asset.child);
        }
        else if (asset.file is not null && RenderHierarchyUtils.TryInstantiate(asset.file, out var instance))
        {
            asset.SetInstance(instance);
            CachedTransform.SetParent(asset.transform, master_.Rig.transform, GetAnchorMode(asset));
        }

        return true;
    }

    /// <inheritdoc cref="MobView.GetAnchor"/>
    public Transform? GetAnchor(string? anchorName, Transform? parent)
    {
        if (string.IsNullOrEmpty(anchorName))
            return parent;
        for (var i = 0; i < model_.assets.Count; i++)
        {
            if (model_.assets[i].transform is not { } nodes || (parent is not null && nodes.Instance.OrNone()?.Transform != parent))
                continue;
            if (nodes.GetChild(anchorName) is { } anchor)
                return anchor;
        }

        return parent;
    }

    private void AttachCarried(MobAsset asset, MobViewController carried)
    {
        model_.hasMobChildren = true;
        if (carried.View is not { } view)
            return;

        // It has lost its instances together with this view.
        if (asset.loaded && !view.Instance.Exists())
            view.Combine(shouldRebind: true);
        // Takes the carried mob's current instance, which the rebuild above may have changed,
        // before SetParent needs it.
        asset.GetChildInstance();
        CachedTransform.SetParent(asset.transform, master_.Rig.transform, AnchorMode.Mixed);
        master_.AnimatorModel.slave = view.AnimatorModel;
    }

    /// <summary>
    /// An asset with its own anchor gets Mixed. One without takes the default from the settings, or
    /// Mixed if there are no settings, which then goes node by node.
    /// </summary>
    private string? GetAnchorMode(MobAsset asset) =>
        string.IsNullOrEmpty(asset.Anchor) && context_.content?.GetSettings<MobGraphicsSettingsEntry>(out var settings) == true
            ? settings.AnchorModeDefault.Entry?.TechTitle
            : AnchorMode.Mixed;
}
