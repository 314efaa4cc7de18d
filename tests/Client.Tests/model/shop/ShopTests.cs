/*
 * Runs shop commands against a player state built from small inline tables and checks outcomes,
 * balances, records and reports. xUnit creates the class anew for each case, so balances begin at
 * zero and a test adds the money it needs. Expected numbers follow from joining the tables: item
 * to price to money batch, and item to bonus to bonus elements. Tests that depend on the day move
 * the game's clock before they run the next command.
 */
using Bonuses;
using ConditionsSharedLogic;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using Quarn.Client.Tests.Model.Bonuses;
using SharedModel;
using Shop;
using ShopSharedLogic;

namespace Quarn.Client.Tests.Model.Shop;

public sealed class ShopTests : IDisposable
{
    private const int Pack = 1;
    private const int Once = 2;
    private const int Club = 3;
    private const int WithBag = 4;
    private const int WithPet = 5;
    private const int Goods = 3;

    /// <summary>
    /// Item 1 costs batches 1 and 2, thus 10 + 5 = 15 of money 1 and 2 of money 2; item 2 has no
    /// price row and is free. Bonus 1 gives 100 of money 3 and bonus 2 gives 7, and the index
    /// column picks between them for item 1. Item 3 gives bonus 1 on purchase and bonus 2 by
    /// subscription.
    /// </summary>
    private readonly PlayerState state = new PlayerState().With(BonusTables.Common + """
        bonus id
          1
          2
          3
          4
        bonus_elements id bonus type object value bag
          1 1 1 3 100
          2 2 1 3 7
          3 3 1 3 100
          4 3 2 1 1 1
          5 4 1 3 100
          6 4 4 0 1
        money_batch id
          1
          2
        money_batch_element id money_batch money amount
          1 1 1 10
          2 2 1 5
          3 2 2 2
        shop_items id consumable subscription
          1 1
          2 0
          3 1 1
          4 1
          5 1
        shop_item_price id shop_item price
          1 1 1
          2 1 2
          3 3 1
          4 4 1
          5 5 1
        shop_item_bonuses id shop_item bonus index by_subscription
          1 1 1 0
          2 1 2 1
          3 2 1 0
          4 3 1 0
          5 3 2 0 1
          6 4 3 0
          7 5 4 0
        shop_item_inapps id shop_item timer condition
          1 1 0
          2 1 600 1
          3 1 900 1
        offers id shop_item
          1 2
          2 3
        condition_types id key_id
          1 invited
        conditional_objects id
          1
        conditions id conditional_object_id condition_type status
          1 1 1 1
        """);

    private string? LastRefusal => state.Reports.All[^1].title;

    public void Dispose() => state.Dispose();

    /// <summary>
    /// From 20 and 2, a paid purchase leaves 5 and 0. Index 9 has no bonus row, yet the purchase is
    /// done and gives nothing. With just 1 of the second money neither currency is touched, and
    /// payment in the store skips the price. The two failing items also contain 100 of money 3, so
    /// their balances show that no partial goods remain.
    /// </summary>
    [Theory]
    [InlineData(Pack, 0, 2, false, CommandOutcome.Done, "5 0 100", 1)]
    [InlineData(Pack, 1, 2, false, CommandOutcome.Done, "5 0 7", 1)]
    [InlineData(Pack, 9, 2, false, CommandOutcome.Done, "5 0 0", 1)]
    [InlineData(Pack, 0, 1, false, CommandOutcome.Refused, "20 1 0", 0)]
    [InlineData(Pack, 0, 1, true, CommandOutcome.Done, "20 1 100", 1)]
    [InlineData(WithBag, 0, 2, false, CommandOutcome.Failed, "20 2 0", 0)]
    [InlineData(WithPet, 0, 2, false, CommandOutcome.Failed, "20 2 0", 0)]
    [InlineData(99, 0, 2, true, CommandOutcome.Refused, "20 2 0", 0)]
    public void APurchaseTakesThePriceAndGivesTheGoodsOrDoesNeither(
        int item, int index, int secondMoney, bool paidInStore, CommandOutcome outcome, string balances, int purchases)
    {
        state.Run(new AddMoneyCommand(1, 20, "test"));
        state.Run(new AddMoneyCommand(2, secondMoney, "test"));
        var purchase = state.Run(new PurchaseShopItemCommand(item, index) { PaidInStore = paidInStore });
        Assert.Equal((outcome, false), (purchase.Outcome, purchase.AlreadyOwned));
        Assert.Equal(balances, $"{state.Money(1)} {state.Money(2)} {state.Money(Goods)}");
        Assert.Equal(purchases, Item(item)?.PurchaseCount ?? 0);
    }

    [Fact]
    public void ShownItemsAreGivenAfterThePriceInPlaceOfARoll()
    {
        state.Run(new AddMoneyCommand(1, 15, "test"));
        state.Run(new AddMoneyCommand(2, 2, "test"));
        var shown = state.Context.GetSharedObject<BonusRoll>().RollItems(new BonusRollArgs { bonusId = 2 });
        List<int> changes = [];
        state.Context.events.Subscribe<MoneyChangedGlobalEvent>(() => changes.Add(MoneyChangedGlobalEvent.args!.Value));

        // Index 0 would give 100 by the tables, so the 7s prove that the shown items are handed
        // out instead. Each money changes once, -15 being 10 + 5. The second run finds both
        // balances at 0 and raises no event; the third adds just the goods.
        var purchase = state.Run(new PurchaseShopItemCommand(Pack, 0, shown));
        Assert.Equal(CommandOutcome.Refused, state.Run(purchase).Outcome);
        purchase.PaidInStore = true;
        state.Run(purchase);
        Assert.Equal([-15, -2, 7, 7], changes);
    }

    [Fact]
    public void ANonConsumableItemIsOwnedUntilAnOfferStartsItAnew()
    {
        var purchase = state.Run(new PurchaseShopItemCommand(Once, 0));
        // The same command object runs again, so its Outcome and AlreadyOwned tell of the latest
        // run.
        state.Run(purchase);
        Assert.Equal((CommandOutcome.Refused, true, 100), (purchase.Outcome, purchase.AlreadyOwned, state.Money(Goods)));

        state.Run(new ActivateOfferCommand(1, Once));
        state.Run(purchase);
        Assert.Equal((CommandOutcome.Done, false, 200), (purchase.Outcome, purchase.AlreadyOwned, state.Money(Goods)));
    }

    [Fact]
    public void AnOfferFollowsTheGamesClock()
    {
        state.Run(new ActivateOfferCommand(1, Once));
        // The record is fetched once and read again after later commands, so the test relies on
        // them changing this same object.
        var offer = state.Records.GetNode<OfferSharedModel>("1")!;
        Assert.Equal((OfferStatus.Active, state.Now), (offer.Status, offer.ActivationTimestamp));

        TimeMachineDebug.Go(1, 0, 0, 0);
        state.Run(new SetOfferBoughtCommand(1));
        state.Run(new DeactivateOfferCommand(1));
        Assert.Equal((true, 1, state.Now), (offer.Bought, Item(Once)!.PurchaseCount, Item(Once)!.LastPurchaseTimestamp));

        state.Run(new SetOfferActivasionTimestampAndCreateShopItemCommand(1, Once));
        Assert.Equal((OfferStatus.Inactive, state.Now, 0), (offer.Status, offer.ActivationTimestamp, Item(Once)!.PurchaseCount));
    }

    [Fact]
    public void WhatLacksItsRecordOrItsRowIsRefused()
    {
        // Offer 8 gets a record although the offers table has no such row, while offer 1 has a row
        // but no record; that separates the two report keys. The last comparison also demands one
        // report for each refusal, in order, and none from this activation.
        state.Run(new ActivateOfferCommand(8, Once));
        (ISharedCommand Command, string Key)[] refused =
        [
            (new DeactivateOfferCommand(1), ExcMap.RUNTIME_ERROR),
            (new SetOfferActivasionTimestampAndCreateShopItemCommand(1, Once), ExcMap.RUNTIME_ERROR),
            (new SetOfferBoughtCommand(1), ExcMap.RUNTIME_ERROR),
            (new SetOfferBoughtCommand(8), ExcMap.CONTENT_MISSING_DATA),
            (new SetShopItemDicountTimerCommand(99, 1), ExcMap.CONTENT_MISSING_DATA),
            (new ClaimSubscriptionRewardCommand(99, 0, 0, false, 0), ExcMap.CONTENT_MISSING_DATA),
        ];
        Assert.All(refused, one => Assert.Equal(CommandOutcome.Refused, state.Run(one.Command).Outcome));
        Assert.Equal(refused.Select(one => one.Key), state.Reports.Keys);
    }

    [Fact]
    public void ADiscountStartsOnceWhenItsConditionHoldsEvenForAnItemNeverBought()
    {
        var pack = state.Context.content!.Get<ShopItemsEntry>(Pack)!;
        int? Discounted() =>
            ShopSharedHelper.TrySetOfferDiscount(state.Records, state.Commands.TimeManager, state.Commands, pack, out var row) ? row.Id : null;
        Assert.Null(Discounted());
        Assert.Null(Item(Pack));

        state.Run(new SetConditionStatusCommand([new() { TypeId = 1, Status = 1 }]));
        // Taken before the clock moves, because the second call must leave the end alone. It is
        // 600 seconds off, the timer of row 2, while the row returned is 3.
        var end = state.Now + 600;
        Assert.Equal(3, Discounted());
        GoToMidnight(60);
        Assert.Equal(3, Discounted());
        Assert.Equal((end, 0), (Item(Pack)!.DiscountEndTimestamp, Item(Pack)!.PurchaseCount));
    }

    [Fact]
    public void ABoughtSubscriptionGivesOneRewardForEachUtcDay()
    {
        state.Run(new AddMoneyCommand(1, 30, "test"));
        state.Run(new PurchaseShopItemCommand(Club, 0));
        // Club is marked consumable, but a running subscription still counts as owned, so 10 is
        // paid and 100 given just once.
        Assert.True(state.Run(new PurchaseShopItemCommand(Club, 0)).AlreadyOwned);
        Assert.Equal((20, 100), (state.Money(1), state.Money(Goods)));

        // The purchase uses up the day's reward, so even the last second before midnight is
        // refused. One second later the claim gives 7. The record keys count up: 3_0 from the
        // purchase, 3_1 from the claim.
        GoToMidnight(-1);
        Assert.False(Claim());
        Assert.Equal("Subscription reward already claimed today", LastRefusal);
        GoToMidnight(0);
        Assert.True(Claim());
        Assert.False(Claim());
        Assert.Equal(107, state.Money(Goods));
        Assert.Equal(["3_0", "3_1"], state.Records.GetChildren<SubscriptionRewardSharedModel>("3").Keys);
    }

    [Fact]
    public void ATrialEndsAfterItsDaysAndASubscriptionCanBeginAgain()
    {
        state.Run(new InitSubscriptionCommand(Club));
        // The starting day counts as the first of the 3, which leaves claims on the next two
        // midnights. ToList makes each clock step happen once, in order.
        Assert.Equal([true, true, false], Enumerable.Range(0, 3).Select(_ =>
        {
            GoToMidnight(0);
            return Claim(trialDays: 3);
        }).ToList());

        Assert.Equal(CommandOutcome.Done, state.Run(new InitSubscriptionCommand(Club)).Outcome);
        GoToMidnight(0);
        Assert.True(Claim(trialDays: 3));
    }

    [Fact]
    public void AResetEndsTheSubscriptionAndOpensOnlyItsOffers()
    {
        foreach (var (offer, item) in new[] { (1, Once), (2, Club) })
        {
            state.Run(new ActivateOfferCommand(offer, item));
            state.Run(new SetOfferBoughtCommand(offer));
        }

        // Claiming first gives the reset a reward to remove.
        Assert.True(Claim());
        state.Run(new ResetSubscriptionStatusCommand(Club));
        Assert.Empty(state.Records.GetNodes<SubscriptionSharedModel>());
        Assert.Empty(state.Records.GetNodes<SubscriptionRewardSharedModel>());
        Assert.Equal([true, false], state.Records.GetNodes<OfferSharedModel>().Values.Select(offer => offer.Bought));
    }

    private ShopItemSharedModel? Item(int id) => state.Records.GetNode<ShopItemSharedModel>(RecordKey.Of(id));

    private bool Claim(int trialDays = 0) =>
        state.Run(new ClaimSubscriptionRewardCommand(Club, 0, 0, trialDays > 0, trialDays)).Outcome == CommandOutcome.Done;

    /// <summary>
    /// At midnight itself the remainder is 0, so a further call with 0 moves a whole day ahead. A
    /// negative argument stops short of the next midnight.
    /// </summary>
    private void GoToMidnight(int seconds) =>
        TimeMachineDebug.Go(0, 0, 0, TimeUtils.SECONDS_IN_ONE_DAY - state.Now % TimeUtils.SECONDS_IN_ONE_DAY + seconds);
}
