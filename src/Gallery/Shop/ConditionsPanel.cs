/*
 * Shows live conditions next to buttons that change the state they depend on. AddRows must first
 * put the rows into the content; the constructor then finds them by the same ids, builds a line
 * for each and registers it with the trackers. A button only sends a command: it does not touch
 * the labels. They change when the trackers raise Updated, which calls Refresh.
 */
using System.Numerics;
using AbTestsContentModule;
using AbTestsSharedModule;
using Conditions;
using ConditionsLogic;
using ConditionsSharedLogic;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using SharedModel;
using Shop;
using ShopSharedLogic;
using UIActionsBusModule;

namespace Quarn.Gallery;

/// <summary>One condition of each measured type, with its progress and result, and buttons that change what they ask about.</summary>
internal sealed class ConditionsPanel : DisposableList
{
    /// <summary>
    /// Row i uses this id plus i for both its conditional object and its condition, so four rows
    /// take 9000 to 9003 in each of the two maps.
    /// </summary>
    private const int FirstId = 9000;
    private const int TestGroup = 9000;
    private const int Offer = 1;
    private const int DiscountedItem = 2;
    private const int Coins = QuarnGameContentMoney.Coins;
    private const int Threshold = 500;
    private const int Step = 300;

    /// <summary>
    /// The order gives each row its id and its place on the panel. What ObjectId and Status refer
    /// to depends on the type: for money they are the currency and the amount, for the test a group
    /// and 1.
    /// </summary>
    private static readonly (string Type, int ObjectId, int Status, string Description)[] Rows =
    [
        (ConditionsLogicConditionTypes.HaveMoneyAbsolute, Coins, Threshold, "%objectId%: %status% or more"),
        (ConditionsLogicConditionTypes.ABActive, TestGroup, 1, "In the test group"),
        (ConditionsLogicConditionTypes.DaysLeftFromOfferActivation, Offer, 2, "Offer is %status% days old"),
        (ConditionsLogicConditionTypes.HaveDiscountStatus, DiscountedItem, ShopItemDiscountStatusTracker.Over, "Discount is over"),
    ];

    private readonly Context context;
    private readonly List<(ConditionalObjectsEntry Gate, Image Mark, Label Title, Label Progress)> lines = [];

    public ConditionsPanel(InterfacePage page, RectTransform area, Context context)
    {
        this.context = context;
        var trackers = context.GetSharedObject<ConditionsTrackersController>();
        for (int i = 0; i < Rows.Length; i++)
        {
            // Null here means that AddRows has not run on this content; the lookup itself is not
            // checked.
            var gate = context.content!.Get<ConditionalObjectsEntry>(FirstId + i)!;
            var line = InterfacePage.Area($"Condition {i}", area, new Vector2(0, 188 - 54 * i));
            var mark = InterfacePage.Picture("Mark", line, page.Art.Disc, new Vector2(-243, 0), size: new Vector2(34)).SceneObject.GetComponent<Image>()!;
            lines.Add((gate, mark, page.Text("", line, new Vector2(-12, 0), 32, Palette.Ink, Alignment.Left),
                page.Text("", line, new Vector2(60, 0), 32, InterfaceArt.DeepViolet, Alignment.Right)));
            // The panel does its own Refresh once, after all rows are registered.
            trackers.SyncActivatedObject(gate, refresh: false);
        }

        AddButton(page, area, 0, "Money", ChangeMoney);
        // Works as a switch: a player in the test group is taken out, any other is put in.
        AddButton(page, area, 1, "Test group", () => new InitAbTestCommand(State.GetNode<AbTestSharedModel>().AbTestId == TestGroup ? AbTest.None : TestGroup));
        AddButton(page, area, 2, "Start offer", () => new ActivateOfferCommand(Offer, context.content!.Get<OffersEntry>(Offer)!.ShopItem.Id));
        AddButton(page, area, 3, "+1 day", () => new TimeMachineCommand { offset = TimeUtils.SECONDS_IN_ONE_DAY });
        Subscribe(() => trackers.Updated += Refresh, () => trackers.Updated -= Refresh);
        // The labels were made with empty texts, so this fills them without waiting for the first
        // update.
        Refresh();
    }

    private ISharedModelManager State => context.GetSharedObject<ISharedModelManager>();

    /// <summary>Adds the panel's rows. Call it before the trackers start: the save of an earlier visit has these objects as active.</summary>
    public static void AddRows(Content content)
    {
        content.GetMap<AbTestEntry>()[TestGroup] = new() { Id = TestGroup };
        foreach (var (index, row) in Rows.Index())
        {
            int id = FirstId + index;
            var gate = content.GetMap<ConditionalObjectsEntry>()[id] = new() { Id = id };
            gate.CreateLinks();
            // The same entry goes into the conditions map and into the gate's list, and
            // ConditionalObjectId points back to the gate. Keep the three in step.
            gate.Conditions.SetItems([content.GetMap<ConditionsEntry>()[id] = new()
            {
                Id = id,
                ConditionalObjectId = id,
                ConditionType = ConditionsContentUtils.GetTypeId(row.Type, content),
                ObjectId = row.ObjectId,
                Status = row.Status,
                Description = row.Description,
            }]);
        }
    }

    /// <summary>A command that raises the money until the condition holds, and then drops it below the threshold again.</summary>
    private AddMoneyCommand ChangeMoney()
    {
        // From 0 the presses give 300, 600 and then 300 again, since at 600 the command adds 300 -
        // 600 = -300. Any amount of 500 or more drops to exactly 300.
        int coins = MoneyUtils.GetValue(State, Coins);
        return new AddMoneyCommand(Coins, coins < Threshold ? Step : Step - coins, "gallery");
    }

    /// <summary>
    /// Fills two columns row by row: index 2 is on the left at -168. The command is made at each
    /// press and not here, so it can depend on the state at that moment.
    /// </summary>
    private void AddButton(InterfacePage page, RectTransform area, int index, string caption, Func<ISharedCommand> command)
    {
        var button = page.SmallButton(caption, area, new Vector2(index % 2 == 0 ? -134 : 134, -62 - 106 * (index / 2)), new Vector2(252, 96));
        AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(button, () => context.GetSharedObject<ISharedCommandsManager>().Add(command())));
    }

    private void Refresh()
    {
        var conditions = context.GetSharedObject<ConditionsSharedModelHandler>();
        foreach (var (gate, mark, title, progress) in lines)
        {
            // AddRows gives each gate exactly one condition, so the first is the whole gate.
            var condition = gate.Conditions.Item(0);
            mark.Color = gate.Fulfilled ? Palette.Moss.Edge : InterfaceArt.Lilac;
            title.Text = conditions.GetTitle(condition);
            // A condition without counter values shows no progress text. Only the current value is
            // formatted; the maximum is written as a plain number.
            progress.Text = conditions.TryGetCounterValues(condition, out long current, out long max) ? $"{MoneyUtils.FormatNumber(current)}/{max}" : "";
        }
    }
}
