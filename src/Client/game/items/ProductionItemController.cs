/*
 * Carries one pooled item from anchor to anchor. The constructor starts loading the model, and
 * SetLoaded then runs the placements requested meanwhile; later requests act at once. The model
 * may be missing or destroyed, so the members that use it check that it exists and otherwise
 * return null, None or false, or do nothing.
 */
using System.Numerics;
using ObjectsInteractionsContentModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using Zeltrove;

namespace ObjectsInteractionsModule;

/// <summary>An item that is carried, and handed from anchor to anchor.</summary>
public sealed class ProductionItemController : ProductionItem
{
    private readonly ObjectPool<ProductionItemController> pool_;
    private PortableItem? item_;

    public ProductionItemController(ObjectPool<ProductionItemController> pool, ProductionItemsEntry entry, Context context)
    {
        pool_ = pool;
        LoadLook<PortableItem>(context.GetSharedObject<FilesManager>(), entry, () => !context.disposed, item =>
        {
            // Must be set before SetLoaded, whose deferred calls already use the model.
            item_ = item;
            SetLoaded();
        });
    }

    public override bool IsActive => item_.Exists() && item_.SceneObject.ActiveSelf;

    public Transform? NextItemAnchor => item_.OrNone()?.NextItemAnchor;

    public Transform? CurrentAnchor => item_.OrNone()?.Transform.Parent;

    public ProductionItemsEnum Type => item_.OrNone()?.Type ?? ProductionItemsEnum.None;

    public override void SetAcnhor(ItemAnchorSettings settings)
    {
        if (!item_.Exists() || !settings.Anchor.Exists())
            return;
        var node = item_.Transform;
        // A move left over from the last anchor would keep changing the local position under the
        // new parent.
        Tween.KillTarget(node);
        node.SetParent(settings.Anchor, keepWorld: true);
        node.Rotation = settings.Anchor.Rotation;
        item_.SceneObject.SetActive(true);
        if (settings.Time > 0)
        {
            // The parent change kept the world position, so the item glides from where it was to
            // the anchor's origin. With a time of 0 it is put there directly and the callback runs
            // before this method returns.
            node.LocalMoveTo(Vector3.Zero, settings.Time).OnComplete(() => settings.Callback.SafeInvoke());
            return;
        }

        node.LocalPosition = Vector3.Zero;
        settings.Callback.SafeInvoke();
    }

    public override void SetPosition(ItemAnchorSettings settings)
    {
        if (!item_.Exists())
            return;
        item_.SceneObject.SetActive(true);
        item_.Transform.LocalPosition = settings.StartPosition;
    }

    public override void TryGather()
    {
    }

    public override void Release()
    {
        // The release callbacks run first, while the item is not yet back in the pool and its
        // model is still unchanged.
        base.Release();
        pool_.Release(this);
        item_.OrNone()?.SceneObject.SetActive(false);
    }
}
