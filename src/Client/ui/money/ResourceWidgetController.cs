using MoneyContent;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using SharedModel;
using SpriteAtlasModule;
using SystemUI;

namespace UIModule;

/// <summary>A counter that shows the player's balance of one currency. It refreshes only when its owner calls <see cref="Update"/>.</summary>
public class ResourceWidgetController : DisposableList
{
    private const float DifferenceRise = 5;
    private const float DifferenceSeconds = 0.5f;

    private static readonly Color red_ = new(1, 0, 0);
    private static readonly Color green_ = new(0, 1, 0);

    /// <summary>A maximum that is shown after the amount; 0 shows none.</summary>
    public int max;

    /// <summary>Shows each change as a floating message.</summary>
    public bool spawnDifLabel;

    public readonly ResourceWidgetHierarchy hierarchy;

    /// <summary>Added to the player's balance for display.</summary>
    public int offset;

    private readonly CachedContentLink<MoneyEntry> moneyType_;
    private readonly ISharedModelManager sharedModelManager_;

    /// <summary>The part that <see cref="UpdateState"/> shows and hides. Null for a counter that is always visible.</summary>
    private readonly SceneObject? content_;
    private int tweenValue_;
    private bool dirty_;
    private Tween? tween_;
    private int nextValue_;
    private float nextDuration_;
    private bool isActive_ = true;
    private bool isWanted_ = true;

    public ResourceWidgetController(ResourceWidgetHierarchy hierarchy, Context context, CachedContentLink<MoneyEntry> moneyType)
    {
        this.hierarchy = hierarchy;
        moneyType_ = moneyType;
        sharedModelManager_ = context.GetSharedObject<ISharedModelManager>();
        AddDisposable(context.events.Subscribe<EngineUpdateEvent>(Tick));
        if (moneyType.Entry is { } money)
            context.GetSharedObject<IconsManager>().AssignIcon(money.Icon, Icon);
        Icon.Enabled = true;
        content_ = hierarchy.content.OrNone() ?? (moneyType.Entry is { HideBeforeReceiveBool: true } ? hierarchy.SceneObject : null);
        UpdateState();
        UpdateValue();
    }

    public Image Icon => (hierarchy.useBigIcon ? hierarchy.BigIcon : hierarchy.Icon)!;

    public int CurrentValue => hierarchy.currentValue;

    /// <summary>Shows the player's amount from the next frame on.</summary>
    /// <param name="duration">The seconds of the count animation; 0 jumps. Of several calls in one frame, the longest wins.</param>
    public void Update(float duration)
    {
        nextValue_ = MoneyUtils.GetValue(sharedModelManager_, moneyType_.Id) + offset;

        // A count that passes the wanted value on its way to another must turn round, too.
        dirty_ |= nextValue_ != CurrentValue || (tween_ is { IsPlaying: true } && nextValue_ != tweenValue_);
        nextDuration_ = dirty_ ? MathF.Max(nextDuration_, duration) : 0;
    }

    public void SetValue(int value)
    {
        hierarchy.currentValue = value;
        UpdateValue();
    }

    public void UpdateValue()
    {
        var label = hierarchy.ValueLabel;
        var amount = MoneyUtils.FormatNumber(CurrentValue);
        if (max == 0)
        {
            label.Text = amount;
            return;
        }

        label.Text = $"{amount}/{MoneyUtils.FormatNumber(max)}";
        label.Color = CurrentValue <= 0 ? red_ : Color.White;
    }

    public void SetActive(bool value)
    {
        isWanted_ = value;
        hierarchy.SetActive(value);
        UpdateState();
    }

    /// <summary>Hides the counter of a currency that has not been revealed to the player yet.</summary>
    public virtual void UpdateState()
    {
        if (!content_.Exists())
            return;
        isActive_ = moneyType_.Entry is { } row
            && MoneyUtils.TryGetMoney(sharedModelManager_, row.Id, out var money)
            && !(money.Virgin && row.HideBeforeReceiveBool);
        content_.SetActive(isActive_ && isWanted_);
    }

    public virtual void SetButtonActive(bool value) => hierarchy.AddButton.OrNone()?.SceneObject.SetActive(value);

    public void SetIndex(int index) => hierarchy.Transform.SiblingIndex = index;

    public void SetWidth(float width) => ((RectTransform)hierarchy.Transform).SetWidth(width);

    protected override void OnDispose() => tween_?.Kill();

    private void Tick()
    {
        if (!dirty_ || !hierarchy.Exists())
            return;
        dirty_ = false;
        if (content_.OrNone() is { ActiveSelf: false })
            UpdateState();
        ReportDifference(nextValue_ - CurrentValue);

        tween_?.Kill();
        tweenValue_ = nextValue_;
        if (nextDuration_ == 0 || !isActive_)
            SetValue(nextValue_);
        else // slowly at first, because the icons are still on their way
            tween_ = Tween.To(hierarchy, () => CurrentValue, SetValue, tweenValue_, nextDuration_).With(Ease.InCubic).Unscaled();
        nextDuration_ = 0;
    }

    private void ReportDifference(int difference)
    {
        if (!spawnDifLabel || difference == 0 || !isActive_)
            return;
        MessageBroadcaster.ReportMessage(new MessageEventArguments(difference.ToString("+0;-#"))
        {
            color = difference > 0 ? green_ : red_,
            position = new(hierarchy.Transform.Position.X, hierarchy.Transform.Position.Y),
            fontSize = hierarchy.ValueLabel.FontSize,
            move = new(0, DifferenceRise),
            duration = DifferenceSeconds,
        });
    }
}
