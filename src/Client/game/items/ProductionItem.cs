using ObrelBundles;
using ObjectsInteractionsContentModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

namespace ObjectsInteractionsModule;

/// <summary>An item whose look may still be loading. What is asked of it meanwhile is done when the look has come.</summary>
public abstract class ProductionItem
{
    /// <summary>Both are called once, at the next release.</summary>
    public Action? OnReleaseCallback;
    public Action? OnGridReleaseCallback;

    protected Action<ItemAnchorSettings>? setAnchorAction_;
    protected bool isItemLoaded_;

    private Action<ItemAnchorSettings>? setPositionAction_;

    /// <summary>Of the later call, for both that wait.</summary>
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

    /// <summary>Calls back with a new copy of the item's look, inside this call when its bundle is in memory; never when there is none.</summary>
    /// <param name="isWanted">Asked when the bundle has come.</param>
    protected static void LoadLook<T>(FilesManager files, ProductionItemsEntry entry, Func<bool> isWanted, Action<T> onLoaded)
        where T : PortableItem =>
        files.AddLoadBundleTask(entry.GetFullBundlePath(), file =>
        {
            if (file is null || !isWanted() || !RenderHierarchyUtils.TryInstantiate(file, out var instance))
                return;
            if (instance.GetComponent<T>() is { } item)
            {
                onLoaded(item);
                return;
            }

            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, $"{entry.GetFullBundlePath()} has no {typeof(T).Name} on its root");
            EngineObject.Destroy(instance);
        });

    /// <summary>The look has come: what has waited for it runs.</summary>
    protected void SetLoaded()
    {
        setAnchorAction_?.Invoke(cachedArgs_);
        setPositionAction_?.Invoke(cachedArgs_);
        (setAnchorAction_, setPositionAction_, cachedArgs_) = (null, null, default);
        isItemLoaded_ = true;
    }
}
