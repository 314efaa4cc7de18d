/*
 * Runs the game's economy without a window: money, bonuses, the shop, saving and resetting. Most
 * tests start a host on a temporary data folder, step it until the game is playing, send commands
 * to the shared manager and compare the records afterwards. Starts within one test share the
 * folder, which is how state passes from one to the next; it is deleted when the test is over. The
 * manager is looked up through the root context at each use, so after a restart the helpers work
 * on the new game.
 */
using AbTestsSharedModule;
using Bonuses;
using GraphicsModelUtils;
using MoneySharedLogic;
using ObrelEngine;
using Quarn.Game.Tests.Characters;
using SaveSystem;
using SharedModel;
using Shop;
using ShopSharedLogic;

namespace Quarn.Game.Tests.Model;

public sealed class EconomyTests : IDisposable
{
    private const int Coins = 3;
    private const int Tickets = 4;
    /// <summary>
    /// The id of a shop item, not of a money. That it equals Tickets has no meaning: one is passed
    /// to a purchase, the other to a balance.
    /// </summary>
    private const int TicketsItem = 4;
    private const int StarterItem = 6;
    private const int MalletModel = 2;

    private readonly string data = Directory.CreateTempSubdirectory("quarn-economy-").FullName;

    /// <summary>
    /// Resolved at each access, since a restart or a reset puts a new manager in place; a test that
    /// needs the old one must keep it in a variable.
    /// </summary>
    private static SharedCommandsManager Commands =>
        Context.root.TryFindServiceDebug<SharedCommandsManager>(out var commands) ? commands : throw new InvalidOperationException("Not started.");

    private static ISharedModelManager Records => Commands.SharedModelManager;

    /// <summary>
    /// Runs after the test method, when its host has been disposed of and no longer uses the
    /// folder.
    /// </summary>
    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void ASecondStartFindsTheStateAndDrawsNoSecondTestGroup()
    {
        var draws = 0;
        for (var start = 1; start <= 2; start++)
        {
            using var host = Start("Awake");
            // Steps only until the manager can be found, so that the handler below is in place
            // before the game draws a test group.
            host.StepUntil(() => Context.root?.TryFindServiceDebug<SharedCommandsManager>(out _) == true, 10);
            Commands.AddCommandHandler<InitAbTestCommand>(_ => draws++);
            host.StepUntilPlaying();

            Commands.Add(new AddMoneyCommand(Tickets, 5, "test"));
            // Five tickets are added at each start: 5 after the first and 10 after the second,
            // which proves that the first balance was loaded. The draws are counted across both
            // starts and stay at one.
            Assert.Equal((5 * start, 1), (Balance(Tickets), draws));
            var deploy = VersionUtil.StringToInt(Commands.GetSharedObject<VersionModel>().deployVersion);
            // Without this check two versions of zero would pass as equal.
            Assert.True(deploy > 0);
            Assert.Equal(deploy, Records.GetNode<SharedUserModelSharedModel>().LastDeploy);
            Assert.Empty(GameRun.Errors());
            Assert.Equal(0, host.Quit());
        }
    }

    [Fact]
    public void ARewardIsShownByTheModelOfItsMoneyUnlessItIsHidden()
    {
        using var run = new FigureRun();
        run.Row<MoneyContent.MoneyEntry>(Coins).ModelId = MalletModel;
        var shown = new List<SceneObject>();
        // The hidden one is requested first, so if it were shown after all, it would be in the
        // list next to the visible one and Single would fail.
        foreach (int hidden in (int[])[1, 0])
        {
            var type = run.Context.GetSharedObject<BonusRoll>().GetTypeId(BonusElementType.Money);
            var item = new ItemModel(run.Context, new BonusElementsEntry { Type = type, Object = $"{Coins}", Hidden = hidden });
            item.Utils.GetViewController(item)!.TryCreateGraphics(item, run.Context, shown.Add);
        }

        run.StepUntil(() => shown.Count > 0);
        Assert.StartsWith(Assert.Single(shown).Name, run.Row<ItemModelEntry>(MalletModel).Bundle);
    }

    [Fact]
    public void TheShopSellsForCoinsAndForRealMoneyAndKeepsThePriceOfNothing()
    {
        using var host = Start("Awake");
        host.StepUntilPlaying();
        // Adds the difference to whatever a new player has, so the shop starts from exactly 310
        // coins.
        Commands.Add(new AddMoneyCommand(Coins, 310 - Balance(Coins), "test"));

        // The item costs 300 coins: 310 leaves 10, which is too little for the next try. Paid in
        // the store, it gives three more tickets and leaves the coins alone.
        Assert.Equal("Done: 10 coins, 3 tickets, bought 1", Buy(TicketsItem));
        Assert.Equal("Refused: 10 coins, 3 tickets, bought 1", Buy(TicketsItem));
        Assert.Equal("Done: 10 coins, 6 tickets, bought 2", Buy(TicketsItem, paidInStore: true));
        Assert.Equal("Done: 810 coins, 6 tickets, bought 1", Buy(StarterItem, paidInStore: true));
        Assert.Equal("Refused as owned: 810 coins, 6 tickets, bought 1", Buy(StarterItem, paidInStore: true));

        var bonus = Commands.context.content!.Get<ShopItemsEntry>(TicketsItem)!.BonusesByIndex[0]!;
        var nested = Commands.GetSharedObject<BonusRoll>().GetTypeId(BonusElementType.Bonus);
        // A bonus nested in the item's bonus makes the purchase fail. The 810 coins would cover
        // the price, yet coins, tickets and the purchase count must all stay as they were.
        bonus.Elements.AddItem(new BonusElementsEntry { Type = nested, Object = "1", Value = 1, Bag = 1 });
        Assert.Equal("Failed: 810 coins, 6 tickets, bought 2", Buy(TicketsItem));
    }

    [Fact]
    public void EveryShopItemGivesSomething()
    {
        using var host = Start("Awake");
        host.StepUntilPlaying();
        // Puts the money and advertising records into one text, so that a change in any value they
        // print shows up as a difference.
        string Goods() => $"{string.Concat(Records.GetNodes<MoneySharedModel>().Values)}{Records.GetNode<AdsSharedModel>()}";
        foreach (var item in Commands.context.content!.GetSorted<ShopItemsEntry>())
        {
            var before = Goods();
            // Paid in the store, so no item is refused for want of coins.
            Assert.StartsWith("Done", Buy(item.Id, paidInStore: true));
            Assert.NotEqual(before, Goods());
        }

        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void TheTestSceneChangesSavesLoadsAndResetsABalance()
    {
        using var host = Start(nameof(MoneyModelTest));
        Assert.True(host.StepUntil(() => GameRun.Lines().Any(line => line.Contains("Balance of money")), 100), string.Join('\n', GameRun.Lines()));
        (KeyCode Key, int Balance)[] steps =
        [
            (KeyCode.Up, 5), (KeyCode.Down, 4), (KeyCode.S, 4), (KeyCode.Up, 9), (KeyCode.L, 4), (KeyCode.R, 0), (KeyCode.L, 0), (KeyCode.Down, -1),
        ];
        // Up adds 5 and Down takes 1. S keeps the 4, so after Up has made it 9, L brings back 4. R
        // sets zero and clears the save too, as the next L still gives 0; Down then goes below
        // zero.
        foreach (var (key, balance) in steps)
        {
            // The key is held for one frame, and three more pass before the last balance in the
            // log is read.
            host.Input.Key(key, down: true);
            host.Step();
            host.Input.Key(key, down: false);
            host.Step(3);
            Assert.EndsWith($"Balance of money 1: {balance}", GameRun.Lines().Last(line => line.Contains("Balance of money")));
        }

        Assert.Contains(GameRun.Lines(), line => line.EndsWith("changed: 0 => -1"));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AResetFromTheDeveloperMenuStartsTheGameAsANewPlayer()
    {
        using var host = Start("Awake");
        host.StepUntilPlaying();
        // Kept because Commands will return the new game's manager after the reset.
        var first = Commands;
        first.Add(new AddMoneyCommand(Tickets, 5, "test"));
        var saves = first.GetSharedObject<SaveSystemController>();
        // Saved first, so that the reset has a stored balance to remove. Neither call is awaited;
        // the steps below carry them on.
        _ = saves.Save();
        _ = saves.ResetDebug();

        // Waits for the old manager to go; otherwise the next wait could be satisfied by the game
        // that is still playing.
        Assert.True(host.StepUntil(() => first.Disposed, 20));
        host.StepUntilPlaying();
        Assert.Equal(0, Balance(Tickets));
        Assert.Empty(GameRun.Errors());
    }

    private static int Balance(int money) => MoneyUtils.GetValue(Records, money);

    /// <summary>
    /// The command carries its outcome once Add returns, so it can be read at once. The text joins
    /// it with both balances and the item's purchase count, which is left blank when the item has
    /// no record.
    /// </summary>
    private static string Buy(int item, bool paidInStore = false)
    {
        var purchase = new PurchaseShopItemCommand(item, 0) { PaidInStore = paidInStore };
        Commands.Add(purchase);
        return $"{purchase.Outcome}{(purchase.AlreadyOwned ? " as owned" : "")}: {Balance(Coins)} coins, {Balance(Tickets)} tickets, "
            + $"bought {Records.GetNode<ShopItemSharedModel>(RecordKey.Of(item))?.PurchaseCount}";
    }

    private HeadlessHost Start(string scene) => GameRun.Start(scene, data);
}
