using AnimationsModule;
using GraphicsModelUtils;
using Inventory;
using MobsContent;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using ObrelEngine.Utils;

namespace MobGraphics;

/// <summary>
/// Turns a mob's row into a list of bundles, loads them, and has its <see cref="MobView"/> put them together. Its creator must dispose it. It
/// is an item itself, so one mob can carry another.
/// </summary>
public sealed class MobViewController : IDisposable, IMobItem
{
    public readonly Context context;

    /// <summary>One bit for each slot whose bundles are loaded; 0 for all.</summary>
    public int slotMask;

    /// <summary>The mask that selects which of an item's connected items are added.</summary>
    public int itemMask;
    public bool stripColliders;

    /// <summary>The rig's row in the table of item models.</summary>
    public ContentLink<ItemModelEntry> ModelId;

    /// <summary>The slot that this mob takes when another mob carries it.</summary>
    public ContentLink<SlotsEntry> Slot;

    private readonly MobViewModel model_ = new();
    private readonly MobGraphicsSettingsEntry? graphics_;

    /// <summary>The callbacks of batches that have loaded but wait for another batch.</summary>
    private readonly List<Action?> callbacks_ = [];

    /// <summary>The assets that the last <see cref="Load"/> listed. The next one removes them, because it lists them again.</summary>
    private MobAsset[] listedByLoad_ = [];
    private int combinePending_;
    private MobMirror? mirror_;

    /// <param name="entry">Null for a mob that is never loaded.</param>
    public MobViewController(Context context, IMobEntry? entry)
    {
        this.context = context;
        MobEntry = entry;
        context.content?.GetSettings(out graphics_);
    }

    /// <summary>Raised when the view has been assembled or changed, before the load's callback.</summary>
    public event Action? Combined;

    public IMobEntry? MobEntry { get; }

    /// <summary>The view. Null before the load and after the controller is disposed.</summary>
    public MobView? View { get; private set; }

    /// <summary>The rig's instance; null until it has been created.</summary>
    public SceneObject? SceneObject => View?.Instance;

    /// <summary>The id of the behaviour's row; 0 for none.</summary>
    public int BehaviourId { get; private set; }

    public bool HasBehaviour => BehaviourId != 0;

    private bool IsWaitingForFiles => combinePending_ > 0 && model_.assets.Any(asset => !asset.loaded);

    /// <returns>A fork that completes when all files have loaded.</returns>
    public ForkHelper Load(MobLoadArgs? args = null)
    {
        args ??= new MobLoadArgs();
        Array.ForEach(listedByLoad_, asset => asset.Dispose());
        RemoveDisposed();
        CreateView(context);
        model_.navMeshAgentEntry = MobEntry?.NavMeshAgent.Entry ?? graphics_?.NavMeshAgent.Entry;

        var addedBefore = model_.assets.ToArray();
        ListAssets(args);
        listedByLoad_ = [.. model_.assets.Except(addedBefore)];

        var fork = new ForkHelper(context);
        foreach (var asset in model_.assets.Where(IsInSlotMask).ToArray())
            Request(asset, fork);
        CombineAfter(fork, shouldRebind: true, args.callback);
        return fork;
    }

    /// <inheritdoc cref="AddItems"/>
    public void AddItem(IMobItem item, bool replace = false, bool load = true, Action? loadCallback = null, bool shouldRebind = true) =>
        AddItems([item], replace, load, loadCallback, shouldRebind);

    /// <param name="replace">Removes what is in the items' slots first.</param>
    /// <param name="load">When false, the items are only listed, for a <see cref="Load"/> that follows.</param>
    public void AddItems(IEnumerable<IMobItem> items, bool replace = false, bool load = true, Action? loadCallback = null, bool shouldRebind = true)
    {
        IList<MobAsset> assets = load ? new List<MobAsset>() : model_.assets;
        var collector = new MobAssetCollector(this, assets);
        foreach (var item in items)
            collector.Add(item, replace);
        if (load)
            LoadItem(loadCallback, shouldRebind, assets);
    }

    /// <param name="animation">Remove the slot's animations; else everything but those.</param>
    public void RemoveItem(int slotId, bool animation)
    {
        if (slotId == 0)
            return;
        foreach (var asset in model_.assets.Where(asset => asset.slotId == slotId && asset.animation == animation).Reverse())
            asset.Dispose();
        RemoveDisposed();
    }

    /// <summary>Adds assets to the view, and combines when they have arrived.</summary>
    public void LoadItem(Action? loadCallback, bool shouldRebind, IEnumerable<MobAsset> assets)
    {
        var fork = new ForkHelper(context);
        foreach (var asset in assets.Where(asset => !asset.model || IsInSlotMask(asset)))
        {
            Request(asset, fork);
            model_.assets.Add(asset);
        }

        CombineAfter(fork, shouldRebind, loadCallback);
    }

    /// <summary>Called when one batch of files has loaded. The view is assembled once no other batch is still loading.</summary>
    public void Combine(bool shouldRebind)
    {
        combinePending_ = Math.Max(0, combinePending_ - 1);
        if (View is not { } view || IsWaitingForFiles)
            return;
        var callbacks = callbacks_.ToArray();
        callbacks_.Clear();
        PutTogether(view, shouldRebind);

        // Any of them may dispose the mob.
        foreach (var callback in callbacks.TakeWhile(_ => View == view))
            callback.SafeInvoke();
    }

    /// <returns>False when the mob has no such clip.</returns>
    public bool Play(AnimationArgs args) => View?.Play(args) ?? false;

    /// <inheritdoc cref="MobView.Play(string)"/>
    public bool Play(string animationName) => View?.Play(animationName) ?? false;

    public void Run(float speed) => View?.Run(speed);

    /// <summary>Enables pathfinding for the mob, if the navigation mesh is near it.</summary>
    public void InitNavmesh()
    {
        if (SceneObject.Exists() && NavmeshMobViewComponent.TryFindGround(SceneObject.Transform.Position, out _))
            View!.InitNavmesh();
    }

    /// <summary>Rebuilds the view from its files: at once, or when the pending files have loaded.</summary>
    public void Reload()
    {
        View?.Reload();
        if (View is { } view && !IsWaitingForFiles)
            PutTogether(view, shouldRebind: true);
    }

    /// <summary>Makes this mob copy the other's items and animations from now on. The other must be loading or loaded.</summary>
    public void Mirror(MobViewController other)
    {
        var source = other.View ?? throw new InvalidOperationException($"Mob {other.MobEntry?.Id} has no view to mirror. Load it first.");
        ForgetMirror();
        DisposeAssets();
        RemoveDisposed();
        CreateView(other.context);
        mirror_ = new MobMirror(this, source);
        LoadItem(null, shouldRebind: true, [.. source.Assets.Select(asset => asset.Clone())]);
    }

    public void ForgetMirror()
    {
        mirror_?.Dispose();
        mirror_ = null;
    }

    /// <summary>Destroys the view and all that the mob carries. The callback of a load in progress is not called.</summary>
    public void Dispose()
    {
        BehaviourId = 0;
        ForgetMirror();
        DisposeView();
        DisposeAssets();
    }

    private void DisposeAssets()
    {
        foreach (var asset in model_.assets)
            asset.Dispose();
    }

    private void PutTogether(MobView view, bool shouldRebind)
    {
        view.Combine(shouldRebind);
        if (stripColliders)
            view.StripColliders();
    }

    private void CreateView(Context owner)
    {
        DisposeView();
        View = new MobView(owner, model_);
        View.Combined += () => Combined.SafeInvoke();
    }

    private void DisposeView()
    {
        View?.Dispose();
        View = null;
        combinePending_ = 0;
        callbacks_.Clear();
    }

    private void ListAssets(MobLoadArgs args)
    {
        if (MobEntry is { Items.NullOrEmpty: false })
            AddItems(MobEntry.Items.OfType<IMobItem>(), load: false);
        if (args.items is not null)
            AddItems(args.items.Select(item => item.ItemEntry), args.replaceItems, load: false);

        BehaviourId = 0;
        if ((args.behaviorEntry ?? MobEntry?.Behavior.Entry) is { } behaviour && behaviour.TryGetFullBundlePath(out var path))
        {
            model_.assets.Add(new MobAsset(path, MobAssetType.Behaviour));
            BehaviourId = behaviour.Id;
        }

        if (args.addShadow && graphics_?.ShadowItem.Entry is { } shadow)
            AddItem(shadow, load: false);
    }

    private bool IsInSlotMask(MobAsset asset) => asset.slotId == 0 || slotMask == 0 || (slotMask & (1 << asset.slotId)) != 0;

    private void Request(MobAsset asset, ForkHelper fork)
    {
        if (asset.child is not null)
        {
            fork.Add(asset.child.Load(new MobLoadArgs { callback = asset.GetChildInstance }));
        }
        else if (string.IsNullOrEmpty(asset.url))
        {
            asset.loaded = true;
        }
        else
        {
            var request = new LoadFileArgs(asset.url, FileType.UncompressedBundle) { queue = fork, callback = _ => asset.loaded = true };
            asset.file = context.GetSharedObject<FilesManager>().AddLoadTask(request);
        }
    }

    private void CombineAfter(ForkHelper fork, bool shouldRebind, Action? callback)
    {
        var view = View;
        combinePending_++;
        fork.Finalize(() =>
        {
            // Files remember the queue that asked for them first, and that would keep this mob alive.
            fork.Dispose();
            if (View != view)
                return;
            callbacks_.Add(callback);
            Combine(shouldRebind);
        });
    }

    private void RemoveDisposed() => model_.assets.IterateAndRemove(asset => asset.disposed);
}
