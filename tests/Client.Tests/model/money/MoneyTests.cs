/*
 * Checks balances, money events, prices in several monies and the short number format. Balances
 * are changed through commands on a fresh PlayerState and read back from its records or from the
 * events raised. Prices need to know which monies exist, so those tests first load the content
 * from Monies and dispose it at the end.
 */
using System.Globalization;
using MoneyContent;
using MoneySharedLogic;
using Quarn.Client.Tests.Content;
using SharedModel;

namespace Quarn.Client.Tests.Model.Money;

public sealed class MoneyTests
{
    [Theory]
    [InlineData(0, 10, 10, 10)]
    [InlineData(10, -7, 3, -7)]
    [InlineData(3, -10, -7, -10)]
    [InlineData(int.MaxValue - 5, 10, int.MaxValue, 5)]
    [InlineData(int.MinValue + 5, int.MinValue, int.MinValue, -5)]
    public void ABalanceStopsAtItsLimitsAndTellsItsRealChange(int before, int change, int after, int told)
    {
        using var state = new PlayerState();
        // The starting balance is written straight to the record before the subscription, so args
        // can only come from the command below.
        state.Do(records => MoneySharedHelper.GetOrAddMoneyModel(records, 3).Value = before);
        MoneyChangedEventArgs? args = null;
        state.Context.events.Subscribe<MoneyChangedGlobalEvent>(() => args = MoneyChangedGlobalEvent.args);

        state.Commands.Add(new QuarnSharedModule.AddMoneyCommand(3, change, "Admon", 4, 5));
        Assert.Equal(after, state.Money(3));
        Assert.Equal((told, 3, 4, 5, "Admon"), (args!.Value, args.Type, args.ContinuedEventId, args.PointId, args.PointType));
        // A loss leaves the new record virgin; a gain ends that.
        Assert.Equal(change < 0, state.Records.GetNode<MoneySharedModel>("3")!.Virgin);
    }

    [Fact]
    public void ARecordThatWasLoadedWithoutItsMoneyIdGetsItWithTheNextChange()
    {
        using var state = new PlayerState();
        // An EntryId of 0 imitates a record loaded without its money id. The next change must fill
        // in 3, and the event must already carry it.
        state.Do(records => MoneySharedHelper.GetOrAddMoneyModel(records, 3).EntryId = 0);
        state.Commands.Add(new AddMoneyCommand(3, 10, "test"));
        Assert.Equal((3, 3), (MoneyChangedGlobalEvent.args!.Type, state.Records.GetNode<MoneySharedModel>("3")!.EntryId));
    }

    [Fact]
    public void AnAmountOfZeroIsReportedAndMakesNoRecord()
    {
        using var state = new PlayerState();
        state.Commands.Add(new AddMoneyCommand(3, 0, "test"));
        Assert.Equal("Money value can't be zero or negative: 3 0", Assert.Single(state.Reports.All).title);
        Assert.Empty(state.Records.GetNodes<MoneySharedModel>());
    }

    [Fact]
    public void OneEventFollowsAllBalancesThoseToComeIncluded()
    {
        using var state = new PlayerState();
        List<string> changes = [];
        state.Commands.Add(new AddMoneyCommand(1, 5, "test"));
        // The handler is added when only money 1 has a record. Money 2 gets its record two
        // commands later and must be heard as well, while the first 5 came too early to be listed.
        state.Context.shared.Add<MoneyManager>().OnMoneyModelChanged += args => changes.Add($"{args.sender.Id}: {args.newValue}");
        state.Commands.Add(new AddMoneyCommand(1, 5, "test"));
        state.Commands.Add(new AddMoneyCommand(2, 1, "test"));
        Assert.Equal(["1: 10", "2: 1"], changes);
    }

    [Fact]
    public void APriceInTwoMoniesNamesWhatIsMissing()
    {
        using var content = Monies();
        using var state = new PlayerState();
        state.Commands.Add(new AddMoneyCommand(1, 40, "test"));
        state.Commands.Add(new AddMoneyCommand(2, 10, "test"));
        // Amounts of one money add up: 60 + 40 = 100 and 5 + 0 = 5. Money 9 is not in the loaded
        // content and drops out.
        var price = new MoneyBatch(1, 60) { { 2, 5 }, { 1, 40 }, { 2, 0 }, { 9, 5 } };
        Assert.Equal([100, 5], price.Select(money => money.Value));
        Assert.Equal(100, price.LastValue.Value);

        Assert.False(MoneyUtils.IsEnoughMoney(state.Records, price, out MoneyBatch missing));
        // Of the 100 needed 40 are there, so 60 are missing. Money 2 is covered by its 10 and is
        // not named.
        Assert.Equal((1, 60), (missing.Single().Type, missing.Single().Value));
        Assert.True(MoneyUtils.IsEnoughMoney(state.Records, new MoneyBatch(1, 40)));
        // A price of 0 in money 5, which has no record, still counts as not enough.
        Assert.False(MoneyUtils.IsEnoughMoney(state.Records, 5, 0, out _));
    }

    [Fact]
    public void AmountsMultiplyInSinglePrecisionAndRoundDown()
    {
        using var content = Monies();
        var batch = new MoneyBatch(1, 7);
        // 7 * 0.5 = 3.5 becomes 3, then 3 * 0.1 = 0.3 becomes 0, which makes the batch empty. A
        // product above the int range stops at int.MaxValue.
        batch.Multiply(1, 0.5f);
        Assert.Equal(3, batch[1].Value);
        batch.Multiply(1, 0.1f);
        Assert.Equal(0, batch[1].Value);
        Assert.True((batch * 3).IsEmpty);
        Assert.Equal(int.MaxValue, (new MoneyBatch(1, int.MaxValue) * 3)[1].Value);
    }

    /// <summary>
    /// Digits are cut, not rounded: 1,999 gives 1.9K and 999,999 stays below 1M. A zero decimal is
    /// dropped, as in 1K for 1,050. Millions are the largest unit here, and the negative number is
    /// written out in full.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(1_050, "1K")]
    [InlineData(1_999, "1.9K")]
    [InlineData(999_999, "999.9K")]
    [InlineData(15_950_000, "15.9M")]
    [InlineData(int.MaxValue, "2147.4M")]
    [InlineData(-5_000_000, "-5,000,000")]
    [InlineData(12_345, "12,3K", "de-DE")]
    [InlineData(12_345, "12.3K", "ar-EG")] // the fonts lack its decimal sign
    public void CountersShowShortNumbersInTheDevicesFormat(long number, string text, string device = "en-US")
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [], DeviceCulture = CultureInfo.GetCultureInfo(device) });
        Assert.Equal(text, MoneyUtils.FormatNumber(number));
    }

    /// <summary>
    /// Only monies 1 and 2 exist in this content; the price test relies on 9 being unknown.
    /// </summary>
    private static ContentFixture Monies() => new ContentFixture().Load(new()
    {
        ["money"] = [new() { ["id"] = 1 }, new() { ["id"] = 2 }],
    });
}
