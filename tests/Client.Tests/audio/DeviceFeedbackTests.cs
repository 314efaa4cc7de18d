/*
 * Plays haptics, store review requests and the cursor lock in a headless game that a Playground
 * owns. A test sets up its state, moves time only through host.Step, and then reads what its
 * double recorded, the engine console or the Cursor statics. Motor and Store stand where the
 * device and the store would be. Log, Time.Scale and IHapticController.Enabled are static, so the
 * order in which a test sets and clears them matters.
 */
using MyPlayerInput;
using Quarn.Client.Tests.Core;
using RateApp;

namespace Quarn.Client.Tests.Audio;

public sealed class DeviceFeedbackTests : IDisposable
{
    private readonly Playground game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void AVibrationKeepsItsIntervalInGameTimeEvenIfTheFirstWasNotFelt()
    {
        var motor = new Motor();
        // Typed as the interface because Motor declares no Vibrate of its own, only the part that
        // plays.
        IHapticController haptics = motor;
        haptics.Vibrate(PresetType.Soft1, 0.5f);
        IHapticController.Enabled = true;
        game.host.Step(20);
        // Not played: the first call was not felt but still started the 0.5 interval of Soft1, and
        // 20 steps do not use it up. Soft2 has an interval of its own, so it plays at once, and
        // again directly after with an interval of 0.
        haptics.Vibrate(PresetType.Soft1, 0.5f);
        haptics.Vibrate(PresetType.Soft2, 0.5f);
        haptics.Vibrate(PresetType.Soft2, 0);
        game.host.Step(15);
        // 35 steps after the first call the interval has passed, so this one plays.
        haptics.Vibrate(PresetType.Soft1, 0.5f);
        // At scale 0 the next 60 steps add no game time, so the last call is still inside the
        // interval and adds nothing to Played.
        Time.Scale = 0;
        game.host.Step(60);
        haptics.Vibrate(PresetType.Soft1, 0.5f);
        // Cleared before the assertion, which may throw: the flag is static, and the first call
        // above relies on it being off.
        IHapticController.Enabled = false;

        Assert.Equal([PresetType.Soft2, PresetType.Soft2, PresetType.Soft1], motor.Played);
    }

    [Theory]
    [InlineData(ReviewErrorCode.NoError, ReviewErrorCode.NoError, 1, "AndroidRateAppPlatform review successfully requested")]
    [InlineData(ReviewErrorCode.RequestFailed, ReviewErrorCode.NoError, 0, "Error while requesting Android app review: RequestFailed")]
    [InlineData(ReviewErrorCode.NoError, ReviewErrorCode.LaunchFailed, 1, "Error in request Android app review flow: LaunchFailed")]
    public void OfTwoReviewRequestsTheSecondRunsToItsEnd(ReviewErrorCode ticket, ReviewErrorCode launch, int launches, string line)
    {
        var store = new Store(launch);
        var platform = new AndroidRateAppPlatform(() => store);
        Log.InitTargets(LogTargetType.FullConsoleSync);
        platform.RequestReview(game.permanent);
        game.host.Step(2);
        // Both requests now wait on the same unfinished Answer. If both went on after it, Launches
        // would reach 2 and the log line would appear twice.
        platform.RequestReview(game.permanent);
        store.Answer.SetResult((ticket, "ticket"));
        game.host.Step(4);
        // The log is closed before the console lines are read.
        Log.Dispose();

        Assert.Equal(launches, store.Launches);
        Assert.Single(EngineConsole.RecentLines(), written => written.Text.Contains(line));
    }

    [Fact]
    public void WithoutAStoreAReviewRequestEndsWithALogLine()
    {
        game.permanent.GetSharedObject<RateAppManager>().RequestReview();
        game.host.Step(4);
        Assert.Single(EngineConsole.RecentLines(), written => written.Text.Contains("app review: StoreNotFound"));
    }

    [Fact]
    public void TheCursorIsLockedOnlyWhileNothingNeedsIt()
    {
        var cursor = game.permanent.GetSharedObject<MouseCursorManager>();
        cursor.visibleByGameState = false;
        game.host.Step();
        Assert.Equal((false, true), (Cursor.Visible, Cursor.Locked));

        // visibleByGameState is still false here, so one reason is enough to show and free the
        // cursor.
        cursor.visibleByOpenedWindow = true;
        game.host.Step();
        Assert.Equal((true, false), (Cursor.Visible, Cursor.Locked));
    }

    private sealed class Motor : ContextInstance, IHapticController
    {
        public List<PresetType> Played { get; } = [];

        public Dictionary<PresetType, float> LastVibrationTimes { get; set; } = [];

        public void ActuallyVibrate(PresetType presetType) => Played.Add(presetType);
    }

    private sealed class Store(ReviewErrorCode launch) : IReviewClient
    {
        /// <summary>
        /// Stays unfinished until the test sets a result, which keeps requests pending for as long
        /// as the test wants.
        /// </summary>
        public TaskCompletionSource<(ReviewErrorCode, object?)> Answer { get; } = new();

        public int Launches { get; private set; }

        public Task<(ReviewErrorCode Error, object? Ticket)> RequestTicket() => Answer.Task;

        public Task<ReviewErrorCode> Launch(object ticket)
        {
            Launches++;
            return Task.FromResult(launch);
        }
    }
}
