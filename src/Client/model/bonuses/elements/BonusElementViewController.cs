using ObrelBundles;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace Bonuses;

/// <summary>Provides the display data for the items of one element type. Has the same id in the type table as the type's controller.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class BonusElementViewController
{
    /// <summary>Returns the item's display data, or null for a hidden element.</summary>
    public abstract ItemViewData? GetData(ItemModel item);

    public abstract void Init(BonusElementController controller);

    /// <summary>Loads the item's model. The callback owns the instance, and is not called for an item without a model.</summary>
    public abstract void TryCreateGraphics(ItemModel item, Context context, Action<SceneObject>? callback);
}

public abstract class BonusElementViewController<TController, TData> : BonusElementViewController
    where TController : BonusElementController where TData : ItemViewData, new()
{
    public TController? ModelController { get; private set; }

    public override void Init(BonusElementController controller) => ModelController = controller as TController;

    public override ItemViewData? GetData(ItemModel item)
    {
        if (item.bonusItemEntry.HiddenBool)
            return null;
        var data = new TData { rarity = item.levelRarity.GetRarity(true), count = 1, sound = ModelController?.typeEntry?.SoundGroup ?? default };
        OnGetViewData(item, data);
        return data;
    }

    public override void TryCreateGraphics(ItemModel item, Context context, Action<SceneObject>? callback)
    {
        if (GetData(item)?.graphics.Entry is not { } model || !model.TryGetFullBundlePath(out var path))
            return;
        context.GetSharedObject<FilesManager>().AddLoadTask(new LoadFileArgs(path, FileType.UncompressedBundle)
        {
            callback = file =>
            {
                if (file is not null && RenderHierarchyUtils.TryInstantiate(file, out var instance))
                    callback.SafeInvoke(instance);
            },
        });
    }

    protected virtual void OnGetViewData(ItemModel item, TData data)
    {
    }
}

/// <summary>Base of the view controllers for elements that refer to a <typeparamref name="TEntry"/> row.</summary>
public abstract class BonusElementViewController<TController, TEntry, TData> : BonusElementViewController<TController, TData>
    where TController : BonusElementController where TEntry : ContentItem where TData : ItemViewData, new();
