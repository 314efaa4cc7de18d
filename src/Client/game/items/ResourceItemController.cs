using System.Numerics;
using ObrelEngine;
using QuarnGameContent;
using Zeltrove;

namespace ObjectsInteractionsModule;

/// <summary>
/// Controls one swallowable item: it lies in the level, is gathered once, pays, and waits in its pool to fly to a plot as payment. It cannot be
/// reused after disposal.
/// </summary>
/// <param name="pool">Null for an item that is placed in the level's scene.</param>
public sealed class ResourceItemController(ObjectPool<ResourceItemController>? pool, ResourceItemServices services)
    : ProductionItem, IDisposable
{
    private const float SMOOTH_SPEED = 0.15f;
    private const float ShrinkSeconds = 0.3f;

    private ResourceItem? item_;
    private QuarnResourceEntry? entry_;
    private Tween? tween_;
    private Vector3 velocity_;
    private bool isActive_;
    private bool isReleasing_;
    private bool isReleased_;
    private bool isDisposed_;

    /// <summary>True when the item can be gathered now.</summary>
    public override bool IsActive => isActive_;

    public override bool IsReleasing => isReleasing_;

    /// <summary>The resource's row; null until the item is initialised.</summary>
    public QuarnResourceEntry? Entry => entry_;

    /// <summary>Null while the item loads, and after its level was unloaded.</summary>
    public Transform? Transform => item_.OrNone()?.Transform;

    public Transform? NextItemAnchor => item_.OrNone()?.NextItemAnchor;

    public Transform? CurrentAnchor => Transform.OrNone()?.Parent;

    public ProductionItemsEnum Type => item_.OrNone()?.Type ?? ProductionItemsEnum.None;

    public MeshRenderer? Mesh => item_.OrNone()?.Renderer;

    /// <summary>True when the pit has reached the level that this item requires. Whether it really falls in depends on its size.</summary>
    public bool IsGatherable => services.Bridge.PlayerQuarn.OrNone()?.Level >= entry_?.Level;

    public Bounds GetBounds() => Mesh.OrNone()?.Bounds ?? default;

    /// <param name="onLoadedCallback">Not called for an item that is placed in the scene.</param>
    /// <param name="hierarchy">The item in the scene. When null, one is instantiated from the row's bundle.</param>
    public void Init(QuarnResourceEntry item, Action? onLoadedCallback, ResourceItem? hierarchy = null)
    {
        entry_ = item;
        if (hierarchy is not null)
        {
            Adopt(hierarchy);
            isActive_ = true;
        }
        else if (item.Item.Entry is { } look)
        {
            LoadLook<ResourceItem>(services.Files, look, () => !isDisposed_, loaded =>
            {
                Adopt(loaded);
                onLoadedCallback.SafeInvoke();
            });
        }
    }

    public override void SetPosition(ItemAnchorSettings settings)
    {
        if (item_.OrNone() is not { } item)
            return;
        StopTween();
        item.Transform.LocalPosition = settings.StartPosition;
        item.Transform.LocalRotation = Quaternion.Identity;
        item.Show(isSolid: true);
        (isActive_, isReleased_) = (settings.SetActive, false);
    }

    public override void SetAcnhor(ItemAnchorSettings settings)
    {
        if (item_.OrNone() is not { } item || settings.MoneyAnimationType == MoneyAnimationType.Spawn)
            return;
        StopTween();
        (isActive_, isReleased_, isReleasing_) = (false, false, settings.IsReleasing);
        tween_ = settings.MoneyAnimationType == MoneyAnimationType.Collect ? Collect(item, settings) : FlyAsPayment(item, settings);
        tween_.OnComplete(() =>
        {
            (tween_, isReleasing_) = (null, false);
            settings.Callback.SafeInvoke();
        });
    }

    public override void TryGather()
    {
        if (!isActive_)
            return;
        CallOnce(ref OnGridReleaseCallback);
        SetAcnhor(new ItemAnchorSettings
        {
            Anchor = services.Mobs.PlayerTransform,
            Callback = Award,
            IsReleasing = true,
            MoneyAnimationType = MoneyAnimationType.Collect,
        });
    }

    /// <summary>Hides the item and returns it to its pool, once. A running animation is cancelled, without its callback or reward.</summary>
    public override void Release()
    {
        base.Release();
        StopTween();
        isActive_ = false;
        item_.OrNone()?.SceneObject.SetActive(false);
        if (isReleased_)
            return;
        isReleased_ = true;
        pool?.Release(this);
    }

    public void Dispose()
    {
        Release();
        isDisposed_ = true;
        if (pool is not null)
            EngineObject.Destroy(item_.OrNone()?.SceneObject);
        item_ = null;
    }

    private void Adopt(ResourceItem item)
    {
        item_ = item;
        item.Controller = this;
        SetLoaded();
    }

    private Tween Collect(ResourceItem item, ItemAnchorSettings settings)
    {
        // It stays turned as it fell: in a large pit one would see it snap upright.
        item.Show(isSolid: false);
        var shrinking = item.Transform.ScaleTo(0, ShrinkSeconds).With(Ease.InCirc);

        // The large things of the scene shrink where they are.
        if (pool is null || settings.Anchor.OrNone() is not { } player)
            return shrinking;

        // From below the floor the flight leads up into the opening again, which would look like a bounce.
        if (item.Transform.Position.Y < 0)
        {
            ItemMotions.SinkCopy(item, ShrinkSeconds);
            item.Renderer.Enabled = false;
        }

        velocity_ = Vector3.Zero;
        return shrinking.OnUpdate(() => Follow(item.Transform, player));
    }

    private void Follow(Transform node, Transform player)
    {
        if (player.Exists())
            node.Position = Smoothing.Damp(node.Position, player.Position, ref velocity_, SMOOTH_SPEED, float.PositiveInfinity, Time.DeltaTime);
    }

    private static Tween FlyAsPayment(ResourceItem item, ItemAnchorSettings settings)
    {
        item.Show(isSolid: false, asPayment: true);
        if (settings.Anchor.Exists())
            item.Transform.SetParent(settings.Anchor, keepWorld: true);
        return ItemMotions.Toss(item, settings.Position + settings.Offset);
    }

    private void Award()
    {
        var money = entry_!.Item.Entry?.MoneyType.Id ?? 0;
        if (services.Bridge.PlayerQuarn.OrNone() is { } pit)
        {
            GameEffects.PlaySwallowed(services.Context, pit, money);
            pit.AddPoints(entry_.FoodValue);
        }

        if (money != 0)
            services.Money.AddMoney(money, 1, -1, 0, "");
        Release();
        services.Context.events.Invoke<ResourceCollectedGlobalEvent>();
    }

    private void StopTween()
    {
        tween_?.Kill();
        (tween_, isReleasing_) = (null, false);
    }
}
