using System.Text;
using HttpNetwork;
using ObrelEngine.Utils;
using SharedModel;
using Statistics;

namespace Clickhouse;

/// <summary>
/// Posts the queued messages in batches, one at a time and at most one every 30 seconds. A message stays on disk until
/// the server has answered "ok", so it may arrive twice, but is never lost.
/// </summary>
public sealed class ClickhouseStatisticsSender : ContextInstance
{
    private const float SnoozeSeconds = 30;
    private const int TimeoutSeconds = 10;
    private const string Success = "ok";

    /// <summary>
    /// A batch of this size takes no more messages. Each event writes all of them to disk again, so they must not pile up where the server is
    /// never reached.
    /// </summary>
    private const int FullBatch = 10 * ClickhouseManager.storageLimit;

    /// <summary>
    /// The priority and time given to messages restored from an earlier run, which stored neither. They are the first ordinary messages to be
    /// replaced.
    /// </summary>
    private static readonly StatisticEventData restored_ = new(Priority: 1, Timestamp: 0);

    private HttpCommandTask? task_;
    private StatisticsModel model_ = null!;
    private EngineTimerManager timerManager_ = null!;
    private EngineTimer? snoozeTimer_;
    private string? deviceId_;

    public bool CanSendStat() =>
        model_.StatisticsUrl.Length > 0 && task_ is null && snoozeTimer_ is null && model_.waitingEvents.Count + model_.sendingEvents.Count > 0;

    public void TrySendNext()
    {
        if (!CanSendStat())
            return;
        if (model_.sendingEvents.Count < FullBatch)
            TakeWaiting();
        if (ClickhouseDeveloperSettings.log)
            Log.Info("[ClickHouse Logs] Sending {0} events", model_.sendingEvents.Count);
        if (!ClickhouseDeveloperSettings.block)
            Send();
    }

    protected override void OnInit()
    {
        timerManager_ = GetSharedObject<EngineTimerManager>();
        model_ = ClickhouseManager.Model;
        if (ClickhouseManager.SendingEventSaver.TryReadEvents(out var sending))
            model_.sendingEvents.AddRange(sending);
        if (ClickhouseManager.WaitingEventSaver.TryReadEvents(out var waiting))
        {
            model_.waitingEvents.AddRange(waiting);
            model_.eventsData.AddRange(Enumerable.Repeat(restored_, waiting.Count));
        }
    }

    protected override void OnDispose()
    {
        snoozeTimer_?.Stop();

        // It runs on the root's frames. A late "ok" would delete the stored messages of the sender that follows this one.
        task_?.Dispose();
    }

    private void TakeWaiting()
    {
        model_.sendingEvents.AddRange(model_.waitingEvents);
        model_.waitingEvents.Clear();
        model_.eventsData.Clear();

        // In this order: the preferences may be written in the background between the two calls.
        ClickhouseManager.SendingEventSaver.SaveEvents(model_.sendingEvents);
        ClickhouseManager.WaitingEventSaver.ClearEvents();
    }

    private void Send()
    {
        deviceId_ ??= StatisticsUtils.GetDeviceId(GetSharedObject<ISharedModelManager>().GetNode<UserSharedModel>());
        Preferences.Save();
        if (ClickhouseDeveloperSettings.log)
        {
            var events = GetSharedObject<StatisticsData>();
            var shown = model_.sendingEvents.Select(message => ClickhouseSharedUtils.MaskSecrets(message, events));
            Log.Info("[ClickHouse Logs] Sending {0} at {1}", BuildBody(shown), model_.StatisticsUrl);
        }

        task_ = new HttpCommandTask(model_.StatisticsUrl, Encoding.UTF8.GetBytes(BuildBody(model_.sendingEvents)), layer: 0)
        {
            silent = true,
            noUnstableReporting = true,
            maxConnectionDurationOverride = TimeoutSeconds,

            // The body is not compressed, but the server expects this header.
            postHeaders = { ["content-type"] = "application/x-www-form-urlencoded", ["Content-Encoding"] = "gzip" },
        };
        task_.Completed += HandleCompleted;
        snoozeTimer_ = timerManager_.SetTimer(SnoozeSeconds, enable: true).Subscribe(HandleSnoozeEnded);
        task_.Start();
    }

    private string BuildBody(IEnumerable<string> messages) => $"events=[{string.Join(',', messages)}]&did={Uri.EscapeDataString(deviceId_!)}";

    private void HandleSnoozeEnded()
    {
        snoozeTimer_ = null;
        TrySendNext();
    }

    private void HandleCompleted(ITask task)
    {
        var answer = task_!.responseText;
        task_.Dispose();
        task_ = null;
        if (answer != Success)
        {
            Log.Info("{0}", "[ClickHouse Logs] Sending failed: " + answer);
            return;
        }

        Log.Info("[ClickHouse Logs] Sending complete");
        model_.sendingEvents.Clear();
        ClickhouseManager.SendingEventSaver.ClearEvents();
        TrySendNext();
    }
}
