/*
 * Shows the resources that the player carries as counters and one shared bar. OnEnable rebuilds a
 * counter for each currency of the current level, and a change of money then runs
 * UpdateProgressBar. That method sums the counted currencies, sets the bar, the label and isFull_,
 * and lets ColorPlates share out the filled plates. isFull_ also decides whether a collected
 * resource jolts the bar.
 */
using MoneyContent;
using MoneySharedLogic;
using ObjectsInteractionsModule;
using QuarnGameBase;
using QuarnGameContent;
using SharedModel;
using UIModule;

namespace QuarnGameUI;

/// <summary>The cargo bar: a counter for each resource of the level, and how much of the capacity they take together.</summary>
public sealed class BuildingProgressBarController : HudWidget<BuildingProgressBarHierarchy>
{
    private readonly List<(int Money, ResourceWidgetController Counter)> resourceControllers_ = [];
    private QuarnLevelsProvider levelsProvider_ = null!;
    private ISharedModelManager sharedModelManager_ = null!;
    private QuarnSettingsEntry settings_ = null!;
    private Color labelColor_;
    private bool isFull_;

    public override string ElementId => QuarnGameUiUiElement.ResourcesProgressBar;

    protected override void OnSetContext()
    {
        levelsProvider_ = context.GetSharedObject<QuarnLevelsProvider>();
        sharedModelManager_ = context.GetSharedObject<ISharedModelManager>();
        context.content!.GetSettings(out settings_!);
        var money = context.GetSharedObject<QuarnMoneyManager>();
        Subscribe(() => money.OnMoneyModelChanged += OnMoneyModelChanged, () => money.OnMoneyModelChanged -= OnMoneyModelChanged);
        Subscribe(context.events.Subscribe<ResourceCollectedGlobalEvent>(JoltIfFull));
        AddDisposable(RemoveCounters);
        // Kept before an update can put FullColor in its place, so that the label gets its own
        // colour back when the cargo is no longer full.
        labelColor_ = hierarchy_.SliderLabel.Color;
    }

    protected override void OnEnable()
    {
        RemoveCounters();
        // Rows with a missing link yield null, which OfType drops. Distinct matters because two
        // rows may lead to the same currency, whose amount would otherwise be summed twice.
        var kinds = (levelsProvider_.CurrentLevel.ResourcesToSpawn.Items ?? []).Select(row => row.Resource.Entry?.Item.Entry?.MoneyType.Entry);
        foreach (var money in kinds.OfType<MoneyEntry>().Distinct())
            AddCounter(money);
        UpdateProgressBar();
    }

    /// <summary>Mirrors the counter at the right end, so that its icon is on the outside, too.</summary>
    private static void Mirror(ResourceWidgetController counter)
    {
        counter.Icon.Transform.SetAsLastSibling();
        counter.hierarchy.SceneObject.GetComponent<LayoutGroup>()?.Alignment = Alignment.Right;
    }

    private void AddCounter(MoneyEntry money)
    {
        var view = EngineObject.Instantiate(hierarchy_.ResourceWidgetsTemplate, hierarchy_.ResourceWidgetsContainer);
        view.SceneObject.Name = money.TechTitle ?? "";
        view.SetActive(true);
        if (!string.IsNullOrEmpty(money.TextColor))
            view.ValueLabel.Color = ColorUtils.HexToColorOrWhite(money.TextColor);

        var counter = new ResourceWidgetController(view, context, money.Id);
        counter.SetValue(AmountOf(money.Id));
        // Count is read before the new counter is added, so the second, fourth and so on are
        // mirrored; of three counters, just the middle one is.
        if (resourceControllers_.Count % 2 == 1)
            Mirror(counter);
        resourceControllers_.Add((money.Id, counter));
    }

    private void RemoveCounters()
    {
        foreach (var (_, counter) in resourceControllers_)
        {
            counter.Dispose();
            // The view may already be destroyed when the widget itself is disposed.
            EngineObject.DestroyNow(counter.hierarchy.OrNone()?.SceneObject);
        }

        resourceControllers_.Clear();
    }

    private int AmountOf(int money) => MoneyUtils.GetValue(sharedModelManager_, money);

    private void OnMoneyModelChanged(MoneyValueChangedArgs args) => UpdateProgressBar();

    private void UpdateProgressBar()
    {
        var sum = 0;
        foreach (var (money, counter) in resourceControllers_)
        {
            sum += AmountOf(money);
            counter.Update(0);
        }

        var capacity = settings_.MaxResourcesCapacity;
        hierarchy_.ProgressBar.Value = (float)sum / capacity;
        hierarchy_.SliderLabel.Text = Localisation.Get("quarn_cargo").Replace("%amount%", $"{sum}/{capacity}");
        isFull_ = sum >= capacity;
        hierarchy_.SliderLabel.Color = isFull_ ? hierarchy_.FullColor : labelColor_;
        // ColorPlates divides by the sum, and reads isFull_, which has to be set by now.
        if (sum > 0)
            ColorPlates(sum);
    }

    private void JoltIfFull()
    {
        if (isFull_)
            hierarchy_.Jolt.Play();
    }

    /// <summary>Colours the filled plates in proportion to each currency's amount.</summary>
    private void ColorPlates(int sum)
    {
        var (plate, amount) = (0, 0);
        foreach (var (money, _) in resourceControllers_)
        {
            amount += AmountOf(money);
            // Rounds the running total rather than each share, so that rounding errors do not add
            // up and the last currency ends exactly at Filled. With 10 filled plates and amounts
            // of 3 and 5, the ends are 4 (from 3.75) and 10: plates 0 to 3, then 4 to 9.
            var end = (int)MathF.Round((float)hierarchy_.Plates.Filled * amount / sum);
            foreach (var kind in hierarchy_.PlateLooks)
            {
                while (kind.money == money && plate < end)
                    hierarchy_.Plates.SetLook(plate++, isFull_ ? hierarchy_.FullPlate : kind.look);
            }

            // Moves on even if no look matched the currency; its plates then keep their former
            // look.
            plate = end;
        }
    }
}
