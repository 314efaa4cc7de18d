using System.Text.Json.Nodes;
using Clickhouse;
using Quarn.Game.Tests.Content;
using Quarn.Testing;
using SharedModel;
using Statistics;
using StatisticsModule;
using UniversalStatistics;
using Facade = UniversalStatistics.UniversalStatistics;

namespace Quarn.Game.Tests.Analytics;

/// <summary>The real game on one device, and what its hub and its servers get to see.</summary>
internal sealed class StatisticsRun : IDisposable
{
    /// <summary>When the first start happens, in Unix seconds.</summary>
    public const int FirstStart = 1767268800;

    // So short that no limit of the game runs out while a busy machine's server takes its time.
    private const float WaitingStep = 0.0002f;
    private const int LongestWait = 15_000;

    private readonly StatisticsServer? server;

    /// <param name="withServers">Else the configuration is the shipped one.</param>
    public StatisticsRun(bool withServers) => server = withServers ? Device.ServeStatistics() : null;

    public Installation Device { get; } = new();

    public StatisticsServer Server => server!;

    public HeadlessHost Host => Device.Host;

    public Playthrough Game { get; private set; } = null!;

    /// <summary>The whole log of the current start.</summary>
    public List<string> Lines { get; } = [];

    public static StatisticsController Hub => Installation.Service<StatisticsController>();

    public static Facade Events => Installation.Service<Facade>();

    public static UserSharedModel User => Installation.Service<ISharedModelManager>().GetNode<UserSharedModel>();

    public static bool HasSession => Installation.Service<SessionTimeStatisticsSender>().StatSentOnStart;

    /// <summary>The messages that wait for the collector.</summary>
    public static List<JsonObject> Waiting => ClickhouseManager.Model.waitingEvents.ConvertAll(text => JsonNode.Parse(text)!.AsObject());

    /// <summary>At the start window of a new player. With servers, the first session has been delivered and the collector's pause is over.</summary>
    public static StatisticsRun Playing(bool withServers = false, string? patch = null)
    {
        var run = new StatisticsRun(withServers);
        try
        {
            run.Play(patch: patch);
            if (withServers)
            {
                run.Await(() => HasSession);
                run.Deliver();
                run.SkipPause();
            }

            return run;
        }
        catch
        {
            run.Dispose();
            throw;
        }
    }

    /// <summary>Gets what the hub raises from now on.</summary>
    public static List<(string Name, StatisticEventArgs Args)> Listen()
    {
        var raised = new List<(string, StatisticEventArgs)>();
        Hub.EventRequested += (name, args, _) => raised.Add((name, args));
        return raised;
    }

    /// <summary>A line for each message, with the values of those of the keys that it has.</summary>
    public static string[] Columns(IEnumerable<JsonObject> messages, params string[] keys) =>
        [.. messages.Select(message => string.Join(' ', keys.Where(message.ContainsKey).Select(key => message[key])))];

    /// <summary>Ends the running game and starts the next. No frame has run when it returns.</summary>
    /// <param name="time">In Unix seconds.</param>
    public void Start(int time = FirstStart, string? patch = null)
    {
        Device.StartTime = DateTime.UnixEpoch.AddSeconds(time);
        Device.Start(patch);
        Game = new Playthrough(Host);
        Lines.Clear();
        EngineConsole.Received += (text, _, _) => Lines.Add(text);
    }

    /// <summary>Starts, and goes on to the start window.</summary>
    public void Play(int time = FirstStart, string? patch = null)
    {
        Start(time, patch);
        Host.StepUntilPlaying();
    }

    /// <summary>Waits for a server while hardly any time passes in the game.</summary>
    public void Await(Func<bool> condition) => Assert.True(Host.StepUntil(condition, LongestWait, WaitingStep), string.Join('\n', Lines.TakeLast(40)));

    /// <summary>Waits through a request's timeouts and retries.</summary>
    public void AwaitInLargeSteps(Func<bool> condition) => Assert.True(Host.StepUntil(condition, LongestWait, seconds: 0.25f), string.Join('\n', Lines.TakeLast(40)));

    public void SkipPause() => Host.Step(1, seconds: 31);

    /// <summary>Until a collector that is well has confirmed all messages.</summary>
    public void Deliver()
    {
        var model = ClickhouseManager.Model;
        Await(() => model.sendingEvents.Count == 0);
        if (model.waitingEvents.Count > 0)
            SkipPause();
        Await(() => model.sendingEvents.Count + model.waitingEvents.Count == 0);
        Assert.Empty(Server.Faults);
    }

    public void AssertNothingReported()
    {
        Assert.Empty(Device.Reports.Select(report => report.ToString()));
        Assert.DoesNotContain(Lines, line => line.StartsWith("[Warning]") || line.StartsWith("[Error]"));
        Assert.Empty(GameRun.Errors());
    }

    public void Dispose() => Device.Dispose();
}
