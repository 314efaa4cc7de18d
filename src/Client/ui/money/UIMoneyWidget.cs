using MoneyContent;
using MoneySharedLogic;
using SharedModel;
using SpriteAtlasModule;
using UIModule;

namespace MoneyModule;

/// <summary>Shows one amount of one currency: as an icon beside a number, or as one text with the icon inline. It redraws only when it is told to.</summary>
public sealed class UIMoneyWidget : DisposableList
{
    public string? prefix;
    public IconArgs iconArgs = new();

    /// <summary>The amount's colour while the player has less. An affordable amount is then white, so it needs a dark background.</summary>
    public Color? notEnoughColor;

    /// <summary>Null in inline mode.</summary>
    private readonly LabelIconHierarchy? hierarchy_;
    private readonly Context context_;
    private readonly Label label_;
    private readonly SceneObject sceneObject_;

    public UIMoneyWidget(LabelIconHierarchy hierarchy, Context context, string prefix)
    {
        (hierarchy_, context_, label_, sceneObject_) = (hierarchy, context, hierarchy.Label, hierarchy.SceneObject);
        this.prefix = prefix;
    }

    /// <summary>Creates the widget in inline mode: one label with the icon inside its text.</summary>
    public UIMoneyWidget(Label label, Context context) => (context_, label_, sceneObject_, prefix) = (context, label, label.SceneObject, "");

    public MoneyEntry? Money { get; private set; }

    public int Amount { get; private set; }

    /// <summary>The icon's rectangle; null in inline mode.</summary>
    public RectTransform? IconRect => hierarchy_.OrNone()?.Icon.Transform as RectTransform;

    /// <summary>Shows the batch's last value only. An empty batch hides the widget.</summary>
    public void Init(MoneyBatch moneyBatch)
    {
        Reset();
        if (moneyBatch.IsEmpty)
            SetActive(false);
        else
            Init(moneyBatch.LastValue);
    }

    public void Init(MoneyBatchEntry? moneyBatchEntry) => Init(new MoneyBatch(moneyBatchEntry));

    public void Init(MoneyValue moneyValue) => Init(moneyValue.link, moneyValue.Value);

    public void Init(CachedContentLink<MoneyEntry> money, int amount)
    {
        Reset();
        (Money, Amount) = (money.Entry, amount);
        Update();
    }

    /// <summary>Shows a text without an icon in place of an amount.</summary>
    public void Init(string singleLabel)
    {
        Reset();
        hierarchy_.OrNone()?.Icon.SceneObject.SetActive(false);
        SetText(singleLabel);
    }

    public void Update()
    {
        if (Money is null)
            return;
        if (!hierarchy_.Exists())
        {
            var sprite = context_.GetSharedObject<IconsSpriteManager>().GetIconSprite(Money.Icon, iconArgs.scale);
            SetText(iconArgs.first ? $"{sprite} {Amount}" : $"{Amount} {sprite}");
        }
        else
        {
            context_.GetSharedObject<IconsManager>().AssignIcon(Money.Icon, hierarchy_.Icon);
            SetText($"{Amount}");
        }

        if (notEnoughColor is { } warning)
            label_.Color = MoneyUtils.IsEnoughMoney(context_.GetSharedObject<ISharedModelManager>(), Money.Id, Amount, out _) ? Color.White : warning;
    }

    public void SetText(string text) => label_.Text = prefix + text;

    public void SetActive(bool value) => sceneObject_.SetActive(value);

    private void Reset()
    {
        (Money, Amount) = (null, 0);
        hierarchy_.OrNone()?.Icon.SceneObject.SetActive(true);
    }
}
