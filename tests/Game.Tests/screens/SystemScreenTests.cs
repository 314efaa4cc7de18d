/*
 * Checks the screens and notices around the game itself: consent, loading bar, messages, error
 * dialog, version label, money counters and restart button. Tests about starting up use a bare
 * host or an Installation, which can be started repeatedly, while the others begin with a
 * Playthrough that is past that stage. The counter tests attach a controller of their own to a
 * copy of the coin widget. They set an offset or give money, call Update, and let the game run
 * before they read the label or value.
 */
using System.Numerics;
using MoneyContent;
using Quarn.Game.Tests.Content;
using Quarn.Game.Tests.Level;
using SystemUI;
using UIModule;

namespace Quarn.Game.Tests.Screens;

public sealed class SystemScreenTests
{
    private const string Info = "UIBroadcastPanel/Info";

    [Fact]
    public void TheGameWaitsForConsentOnce()
    {
        using var device = new Installation();
        device.Start();
        device.StepUntil(GameRun.AsksForConsent);
        // Accept works as a switch. The first Continue comes before any consent, and the two
        // clicks on Accept cancel each other, so neither Continue may lead into the game.
        foreach (var element in (string[])["Continue", "Accept", "Accept", "Continue"])
            device.Host.ClickWhenStill(element);
        device.Host.Step(60);
        Assert.False(GameRun.IsPlaying());

        // Nothing was agreed to in the first run, so this one must ask again. It then goes on into
        // the game, and the third run has to get there without anyone answering.
        device.Start();
        device.StepUntil(GameRun.AsksForConsent);
        device.Host.StepUntilPlaying();

        device.Start();
        device.StepUntil(GameRun.IsPlaying);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void WithoutItsDialogNobodyHasAccepted()
    {
        using var host = GameRun.Start();
        host.StepUntil(() => Context.root is not null, 10);
        // The root context has to exist before the config can be changed, and the change has to
        // come before start-up reaches the dialog.
        ProjectConfigs.Get<UISystemConfig>()!.GDPR = null;
        host.Step(200);
        Assert.False(GameRun.IsPlaying());
        // The missing dialog must stop the start with an error; going on without it would count as
        // consent.
        Assert.Contains(GameRun.Errors(), line => line.Contains("assign GDPR screen"));
    }

    [Fact]
    public void TheBarOnlyGrowsAndReachesItsEndWithTheLevel()
    {
        using var host = GameRun.Start();
        host.Step(2);
        var bar = Seen.Part<Slider>("LoadingScreen/Sheet/Plates");
        var shown = new List<float>();
        bar.Changed += shown.Add;

        host.Step(180);
        // Before the level is there, the bar may come close to its end but has to stay short of
        // it.
        Assert.InRange(bar.Value, 0.7f, 0.9f);
        host.StepUntilPlaying();
        host.Step();
        // The list equals its sorted copy only if no value was smaller than the one before it.
        // Repeated values are allowed.
        Assert.Equal(shown.Order(), shown);
        Assert.Equal(1, bar.Value);
    }

    [Fact]
    public void InfosAndEventsAreSeenInAnyOrder()
    {
        using var game = Playthrough.AtStartOf();
        // This order contains all four successions: event to info, info to event, event to event
        // and info to info.
        foreach (var isEvent in (bool[])[true, false, true, true, false, false])
        {
            if (isEvent)
                MessageBroadcaster.ReportEvent("Event");
            else
                MessageBroadcaster.ReportInfo("Info");
            game.Wait(0.8f);

            var label = Seen.Part<Label>(Info + "/Text");
            Assert.Equal(isEvent ? "Event" : "Info", label.Text);
            // After 0.8 seconds the message must be fully visible and at its normal size, whatever
            // was shown before it.
            Assert.Equal((1, 1, 1), (label.Color.A, Seen.Part<Outline>(Info + "/Text").Color.A, Seen.Part<CanvasGroup>(Info).Alpha));
            Assert.Equal(Vector3.One, label.Transform.Parent!.LocalScale);
            // Only an event's text is enlarged. An info that follows an event must not inherit its
            // scale.
            Assert.Equal(isEvent, label.Transform.LocalScale.X > 1);

            game.Wait(2);
            Assert.Null(Scenes.Find(Info));
        }
    }

    [Fact]
    public void WarningsComeOneByOneAndNeverFillTheScreen()
    {
        using var game = Playthrough.AtStartOf();
        game.Wait(1);
        var presenter = game.Service<BroadcastMessagePresenter>();
        foreach (var text in (string[])["a", "a", "b"])
            presenter.ShowWarning(text);
        game.Wait(0.3f);
        // Three warnings were sent at once, but only the first may be up this early.
        Assert.Equal(["a"], Warnings());
        game.Wait(1);
        // The second "a" repeats the first and never gets a line of its own, so "b" comes next.
        Assert.Equal(["a", "b"], Warnings());

        for (var i = 0; i < 20; i++)
            MessageBroadcaster.ReportMessage(new MessageEventArguments($"{i}") { type = MessageType.Warning });
        game.Host.Step(2);
        // Twenty more arrive without a step between them and only 15 lines may stay: 5 to 19. The
        // oldest give way, which are 0 to 4 and the earlier "a" and "b".
        Assert.Equal(Enumerable.Range(5, 15).Select(i => $"{i}"), Warnings());
        game.Wait(3.1f);
        Assert.Empty(Warnings());

        static IEnumerable<string> Warnings() => Seen.Children("UIBroadcastPanel").Select(view => view.SceneObject.GetComponent<Label>()!.Text);
    }

    [Fact]
    public void TheReportAboutAFailedMessageIsNoMessageItself()
    {
        using var game = Playthrough.AtStartOf();
        var reports = 0;
        game.Service<MessageBroadcaster>().MessageAdded += _ => throw new NotSupportedException();
        Exc.ExceptionReceived += report =>
        {
            reports++;
            // This message meets the throwing handler again. If that failure were reported too,
            // report and message would call each other without end; the count of 1 shows that the
            // chain breaks.
            MessageBroadcaster.ReportInfo(report.title!);
        };

        MessageBroadcaster.ReportInfo("first");
        game.Host.Step(10);
        Assert.Equal(1, reports);
    }

    [Fact]
    public void DevelopersSeeTheFirstErrorUntilTheyCloseIt()
    {
        using var game = Playthrough.AtStartOf();
        Exc.Report(ExcMap.RUNTIME_WARNING, "harmless");
        Assert.Null(Scenes.Find("ExceptionDialog"));

        Exc.Report(ExcMap.RUNTIME_ERROR, "title", exc: new InvalidOperationException("first"));
        Exc.Report(ExcMap.RUNTIME_ERROR, "second");
        // The dialog shows the exception's own message instead of the title passed with it, and
        // the second error does not replace the first.
        Assert.Equal("Error: first", Seen.Text("ExceptionDialog/Sheet/Paper/View/Lines/Title"));
        game.Click("Dismiss");
        game.WaitFor("Play");

        Exc.Report(ExcMap.RUNTIME_ERROR, "third");
        // This error has no exception, so the text passed with it is shown. It also proves that
        // closing the dialog does not silence later errors.
        Assert.Equal("Error: third", Seen.Text("ExceptionDialog/Sheet/Paper/View/Lines/Title"));
    }

    [Fact]
    public void TheVersionLabelJoinsWhatIsKnownInItsOrder()
    {
        using var game = Playthrough.AtStartOf();
        var version = game.Service<UIClientVersion>();
        version.UpdateLabel();
        // Expects, in this order, a colored 0 in brackets, a word in small letters, "Prod" and two
        // groups of digits and dots.
        Assert.Matches(@"^<color=#AA0000>\[0\]</color> [a-z]+ Prod [\d.]+ [\d.]+$", Seen.Text("UIClientVersion"));
        version.SwitchActiveByDebug();
        Assert.Null(Scenes.Find("UIClientVersion"));
    }

    [Fact]
    public void ACounterCountsOnFromWhereItIsAndEndsWithItsOwner()
    {
        using var game = Playthrough.AtStartOf();
        var view = EngineObject.Instantiate(Seen.Part<ResourceWidgetHierarchy>("Coins/Sheet/Paper"), Seen.Part<Transform>("MainUI"));
        var counter = new ResourceWidgetController(view, game.Permanent, Playthrough.Coins) { offset = 100 };
        counter.Update(0.5f);
        counter.Update(1);
        game.Wait(0.5f);
        // With no coins owned the goal is the offset, 100. Half a second after the updates the
        // count must be under way, neither at its start nor near its end.
        Assert.InRange(counter.CurrentValue, 5, 40);

        // The count is passing this very value.
        var goal = counter.offset = counter.CurrentValue;
        // Goal and current value are equal here, yet the call must still stop the running count.
        // If it returned early because nothing seems to change, the count would run on towards
        // 100.
        counter.Update(0);
        game.Wait(1);
        Assert.Equal($"{goal}", view.ValueLabel.Text);

        counter.offset = 0;
        counter.Update(1);
        game.Host.Step();
        counter.Dispose();
        var last = counter.CurrentValue;
        // The counter was disposed in the middle of a count. Neither that count nor a late call to
        // Update may change the value any more.
        counter.Update(0);
        game.Wait(1);
        Assert.Equal(last, counter.CurrentValue);
    }

    [Fact]
    public void ACounterMayHideUntilThePlayerHasReceivedSomeOfItsMoney()
    {
        using var game = Playthrough.AtStartOf();
        // Set before the controller is made, because the counter has to be hidden from the very
        // beginning.
        game.Permanent.content!.Get<MoneyEntry>(Playthrough.Coins)!.HideBeforeReceive = 1;
        var view = EngineObject.Instantiate(Seen.Part<ResourceWidgetHierarchy>("Coins/Sheet/Paper"), Seen.Part<Transform>("MainUI"));
        using var counter = new ResourceWidgetController(view, game.Permanent, Playthrough.Coins);
        Assert.False(view.SceneObject.ActiveSelf);

        game.Give(Playthrough.Coins, 5);
        counter.Update(0);
        game.Host.Step();
        Assert.Equal(("5", true), (view.ValueLabel.Text, view.SceneObject.ActiveSelf));

        // Its owner may hide it, too.
        counter.SetActive(false);
        game.Give(Playthrough.Coins, 5);
        // The same steps made the counter visible above. After SetActive(false) they must not
        // bring it back.
        counter.Update(0);
        game.Host.Step();
        Assert.False(view.SceneObject.ActiveSelf);
    }

    [Fact]
    public void ACounterLetsEachChangeFloatUpAsAMessage()
    {
        using var game = Playthrough.AtStartOf();
        var view = EngineObject.Instantiate(Seen.Part<ResourceWidgetHierarchy>("Coins/Sheet/Paper"), Seen.Part<Transform>("MainUI"));
        using var counter = new ResourceWidgetController(view, game.Permanent, Playthrough.Coins) { spawnDifLabel = true };
        // The offsets are totals and the messages show differences: from 0 to 5 gives "+5", from 5
        // to 2 gives "-3".
        foreach (var (amount, text) in ((int, string)[])[(5, "+5"), (2, "-3")])
        {
            counter.offset = amount;
            counter.Update(0);
            game.Wait(0.2f);
            Assert.Equal(text, Seen.Text(Info + "/Text"));
            // Lets the message disappear, so that the next round cannot read the old text.
            game.Wait(2);
        }
    }

    [Fact]
    public void AStartedSplashTimerLogsItsTimeWhenLoadingEnds()
    {
        using var host = GameRun.Start();
        host.Step(2);
        // Without this call no time is taken. The two steps before it have brought the game as far
        // as its loading screen.
        LoadingScreenObserver.StartTimer();
        host.StepUntilPlaying();
        Assert.Single(GameRun.Lines(), line => line.Contains("Splash screen was visible for"));
    }

    [Fact]
    public void TheRestartButtonStartsAPausedGameAnew()
    {
        using var game = Playthrough.In(level: 1);
        var before = game.Pit;
        var button = SceneObject.Create<RectTransform>("Restart", Seen.Part<Transform>("MainUI")).AddComponent<Button>();
        button.SceneObject.AddComponent<Image>();
        // The callback hands over the button while the component is being added, so the component
        // has it from the start.
        button.SceneObject.AddComponent<ResartButton>(restart => restart._button = button);
        Time.Scale = 0;

        // The game stands still at time scale 0, so the restart must not depend on game time
        // passing.
        game.Click("Restart");
        game.WaitFor("Play");
        // The old level's object has to be gone, which shows that the level was built anew and not
        // merely covered by the start window.
        Assert.False(before.Exists());
        Assert.Empty(GameRun.Errors());
    }
}
