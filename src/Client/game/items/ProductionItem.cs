using ObrelBundles;
using ObjectsInteractionsContentModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObjectsInteractionsModule;

/// <summary>An item whose model may still be loading. Placement requests made meanwhile are deferred until it has loaded.</summary>
public abstract class ProductionItem
{
    /// <summary>This and <see cref="OnGridReleaseCallback"/> are called once, at the next release.</summary>
    public Action? OnReleaseCallback;
    public Action? OnGridReleaseCallback;

    protected Action<ItemAnchorSettings>? setAnchorAction_;
    protected bool isItemLoaded_;

    private Action<ItemAnchorSettings>? setPositionAction_;

    /// <summary>The arguments of the latest deferred call. Both deferred calls use them.</summary>
    private ItemAnchorSettings cachedArgs_;

    public virtual bool IsActive => false;

    public virtual bool IsReleasing => false;

    public virtual void Release()
    {
        CallOnce(ref OnReleaseCallback);
        CallOnce(ref OnGridReleaseCallback);
    }

    public virtual void TrySetAcnhor(ItemAnchorSettings settings)
    {
        if (isItemLoaded_)
            SetAcnhor(settings);
        else
            (cachedArgs_, setAnchorAction_) = (settings, SetAcnhor);
    }

    public virtual void TrySetPosition(ItemAnchorSettings settings)
    {
        if (isItemLoaded_)
            SetPosition(settings);
        else
            (cachedArgs_, setPositionAction_) = (settings, SetPosition);
    }

    public abstract void SetAcnhor(ItemAnchorSettings settings);

    public abstract void SetPosition(ItemAnchorSettings settings);

    public abstract void TryGather();

    protected static void CallOnce(ref Action? callback)
    {
        var action = callback;
        callback = null;
        action.SafeInvoke();
    }

    /// <summary>Loads the item's model and calls back with a new instance: synchronously if its bundle is in memory, and never if there is no model.</summary>
    /// <param name="isWanted">Checked when the bundle has loaded; false cancels.</param>
    protected static void LoadLook<T>(FilesManager files, ProductionItemsEntry entry, Func<bool> isWanted, Action<T> onLoaded)
        where T : PortableItem
    {
        if (!entry.TryGetFullBundlePath(out var path))
        {
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Row {entry.Id} of production_items has no bundle");
            return;
        }

        files.AddLoadBundleTask(path, file =>
        {
            if (file is null || !isWanted() || !RenderHierarchyUtils.TryInstantiate(file, out var instance))
                return;
            if (instance.GetComponent<T>() is { } item)
            {
                onLoaded(item);
                return;
            }

            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, $"{path} has no {typeof(T).Name} on its root");
            EngineObject.Destroy(instance);
        });
    }

    /// <summary>Marks the model as loaded and runs the deferred calls.</summary>
    protected void SetLoaded()
    {
        setAnchorAction_?.Invoke(cachedArgs_);
        setPositionAction_?.Invoke(cachedArgs_);
        (setAnchorAction_, setPositionAction_, cachedArgs_) = (null, null, default);
        isItemLoaded_ = true;
    }
}
