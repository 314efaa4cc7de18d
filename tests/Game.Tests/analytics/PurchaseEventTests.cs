/*
 * Buys a product through the shop's own buttons, shows a rewarded ad, and compares the events that
 * reach the statistics server with the expected names, numbers and parameters. The session's first
 * event is delivered beforehand, so the events under test start at number 2. The same run checks
 * that the purchase token goes to the server but is masked in the log.
 */
using Ads;
using AdsGameLogic;
using Clickhouse;
using Purchasing;
using Quarn.Game.Tests.Content;
using SaveSystem;
using SharedModel;
using Statistics;
using static Quarn.Game.Tests.Analytics.StatisticsRun;

namespace Quarn.Game.Tests.Analytics;

/// <summary>Shop, test store and ads together with the collector.</summary>
public sealed class PurchaseEventTests
{
    [Fact]
    public void APurchaseAndARewardedAdReachTheCollector()
    {
        using var run = new StatisticsRun(withServers: true);
        run.Start();
        Preferences.SetInt("Tutorial", 1);
        run.Game.WaitFor("Accept");
        var ads = Installation.Service<AdsGameController>();
        run.Host.StepUntilPlaying();
        run.Await(() => HasSession);
        run.Deliver();
        // Every log is switched on before the purchase, since the search for the token below
        // proves something only if these lines are written.
        StatisticsDeveloperSettings.log = ClickhouseDeveloperSettings.log = SaveSystemDeveloperSettings.log = SharedLogicDeveloperSettings.logDiffs = true;

        run.Game.Click("Shop");
        run.Game.Click("PayStarter");
        run.Game.Click("Pay");
        run.Game.WaitUntil(() => User.IapIndex == 1);
        ads.ShowAd(AdUnit.Rewarded, null, null);
        run.Deliver();

        var events = run.Server.Events[1..];
        // The token differs from run to run, so it is read from the iap event and then expected
        // there and nowhere in the log.
        var token = (string)events[2]["sp3"]!;
        Assert.NotEmpty(token);
        var starter = Installation.Service<IStoreMediator>().GetAvailableProducts()[Installation.ProductId("starter")];
        // A column that an event lacks is left out, while an empty one still adds its blank, as at
        // the end of the last line.
        Assert.Equal(
            [
                $"2 iap_processing shop starter {starter.isoCurrencyCode} start",
                $"3 iap_processing shop starter {starter.isoCurrencyCode} complete",
                $"4 iap shop 1 starter {starter.isoCurrencyCode} {token}",
                "5 first_day_admons_1 shop",
                "6 admon shop 1 1 Rewarded ",
            ],
            Columns(events, "cmid", "eid", "cs", "ip1", "ip2", "sp1", "sp2", "sp3"));
        Assert.All(events[..3], sent => Assert.Equal((float)starter.localizedPrice, (float)sent["fp1"]!));

        // The token is the transaction id here, of which the store's own lines show the end.
        foreach (var expected in (string[])["validation_token: ***", "\"sp3\":\"***\"", "ProcessPurchase", $"Delivery confirmed: {starter.productId} ***{token[^4..]}"])
            Assert.Contains(run.Lines, line => line.Contains(expected));
        Assert.DoesNotContain(run.Lines, line => line.Contains(token));
        run.AssertNothingReported();
    }
}
