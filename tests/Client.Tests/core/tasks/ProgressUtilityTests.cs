/*
 * Checks how a progress meter sums up the tasks of a queue by weight, when it tells the sum and
 * what a reset forgets. The queue is disabled, so the test alone moves its tasks along.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class ProgressUtilityTests
{
    [Fact]
    public void TasksOfAQueueAddUpByTheirWeights()
    {
        var queue = new TaskQueue();
        queue.Settings.enabled = false;
        var loading = new Loading();
        var plain = new Waits("plain") { Weight = 3 };
        queue.Add(loading);
        var meter = new Meter();
        var shown = new List<float>();
        meter.Progressed += shown.Add;
        meter.AddQueue(queue);
        // Added after the meter began to watch the queue, and still counted.
        queue.Add(plain);

        loading.Report(0.5f);
        plain.End();
        loading.Report(1);
        meter.RemoveQueue(queue);
        queue.Add(new Waits("not counted"));
        meter.Update();

        // With weights 1 and 3, half of loading gives 0.5 / 4 = 0.125. The end of plain lifts the
        // sum to 3.5 / 4 = 0.875, which is not told. The full report of loading then gives 1.
        Assert.Equal([0.125f, 1], shown);
        Assert.Equal((2, 2), (meter.totalTaskAmount, meter.completedTaskAmount));
        meter.Clear();
        Assert.Equal(0, meter.Progress);
        // Clear sets the progress back to 0 without telling anybody.
        Assert.Equal(2, shown.Count);

        // The next tasks may end with the same value.
        meter.TryAddTask(loading);
        // The sum is 1 again, equal to the last value told. It is heard because Clear also forgot
        // that value.
        meter.Update();
        Assert.Equal([0.125f, 1, 1], shown);
    }

    private sealed class Meter : ProgressUtility;

    /// <summary>
    /// Start does nothing, so progress moves only when the test calls Report.
    /// </summary>
    private sealed class Loading : ProgressableTask
    {
        public override void Start()
        {
        }

        public void Report(float progress) => ReportProgress(progress);
    }
}
