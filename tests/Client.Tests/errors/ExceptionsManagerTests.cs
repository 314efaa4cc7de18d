/*
 * Runs reports through a real ExceptionsManager with its basic handler and checks what becomes of
 * them. A report is matched with a row of the content, which decides on its kind, bursts, passing
 * on and display. The tests look at two records: lines, with what was logged, and published, with
 * what the manager announced. Rows can be added or changed in the middle of a test, since the
 * manager finds them when a report comes in.
 */
using ExceptionsModule;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Errors;

public sealed class ExceptionsManagerTests : IDisposable
{
    private readonly Playground playground = new();
    private readonly List<(string Text, LogKind Kind)> lines = [];
    private readonly List<ExceptionArgs> published = [];
    private readonly ExceptionsManager manager;

    public ExceptionsManagerTests()
    {
        // The map has to be in the content, and the content in the playground, before AddRow is
        // called, as it looks both up.
        var content = new global::Content();
        content.Add(new OrderedDictionary<int, ExceptionsEntry>());
        playground.permanent.content = content;
        AddRow(12, ExcMap.RUNTIME_ERROR);
        AddRow(13, ExcMap.RUNTIME_WARNING, row => row.Type = ExceptionType.Warning);
        AddRow(14, ExcMap.SAFE_INVOKE_ERROR);

        Log.InitTargets(LogTargetType.FullConsoleSync);
        playground.eternal.shared.Add<SystemUI.MessageBroadcaster>();
        manager = playground.permanent.shared.Add<ExceptionsManager>();
        playground.permanent.shared.Add<BasicExceptionsHandler>();
        manager.ExceptionReceived += published.Add;
        // Subscribed last, so that whatever the setup logs is not counted by the tests.
        EngineConsole.Received += Receive;
    }

    /// <summary>
    /// The console is left first, so that lines written while the playground shuts down are not
    /// gathered.
    /// </summary>
    public void Dispose()
    {
        EngineConsole.Received -= Receive;
        playground.Dispose();
    }

    [Fact]
    public void AReportBecomesOneLineAndIsPublishedEverywhere()
    {
        var heard = new List<string?>();
        playground.eternal.events.Subscribe<ExceptionGlobalEvent>(() => heard.Add(ExceptionGlobalEvent.args.title));

        Exc.Report(ExcMap.RUNTIME_ERROR, "Boom");

        var (text, kind) = Assert.Single(lines);
        Assert.Equal(LogKind.Error, kind);
        // The stack starts at the method that reported, without the frames of the reporting code
        // itself. The file and line checked next need debug symbols beside the test assembly.
        Assert.StartsWith("[Error]: Boom ; Unhandled  Exception id:12 key:RUNTIME_ERROR RUNTIME_ERROR message:     at Quarn.Client.Tests.Errors.ExceptionsManagerTests.AReport", text);
        Assert.Contains("ExceptionsManagerTests.cs:line", text);
        Assert.Equal("Boom", Assert.Single(published).resultTitle);
        Assert.Equal(["Boom"], heard);
    }

    [Fact]
    public void AReportWithoutRowIsAnErrorAllTheSame()
    {
        // Without a row the id stays 0, yet the report is published once and keeps its context and
        // exception message.
        Exc.Report("OWN_KEY", context: "place", exc: new InvalidOperationException("message {0}"));
        Assert.Contains(lines, line => line.Text.EndsWith("Unable to find exception entry for OWN_KEY"));
        Assert.Contains(lines, line => line.Text.EndsWith("Missing entry for exception OWN_KEY"));
        Assert.Contains(lines, line => line.Text.Contains("Exception id:0 in place ; Unhandled  Exception id:0 key:OWN_KEY (missing entry)") && line.Text.Contains("message {0}"));
        Assert.Single(published);
    }

    /// <summary>Each letter is one report: "p" passes, "s" is swallowed. A digit lets so many times ten seconds go by.</summary>
    [Theory]
    [InlineData(0, 0, 0, "ppp")]
    [InlineData(1, 0, 0, "ppp")]
    [InlineData(3, 0, 0, "sspssp")]
    [InlineData(3, 100, 0, "ss9p")]
    [InlineData(3, 10, 0, "ss9s")]
    [InlineData(3, 10, 1, "pss")]
    public void OneReportOfABurstPasses(int counter, float timeout, int first, string expected)
    {
        // With a counter of 3 the third report passes and counting starts again: "sspssp". In
        // "ss9p" 90 seconds are less than the timeout of 100, so the count of 2 is kept and the
        // next report is the third. In "ss9s" 90 exceeds 10 and the count starts anew. With the
        // first event displayed, the burst opens with a pass.
        AddRow(20, "BURST", row => (row.EventCounter, row.ResetTimeout, row.DisplayFirstEvent) = (counter, timeout, first));
        foreach (var step in expected)
        {
            if (char.IsDigit(step))
            {
                // One long frame is enough: '9' becomes 90 seconds.
                playground.host.Step(1, 10 * (step - '0'));
                continue;
            }

            published.Clear();
            Exc.Report("BURST");
            // A swallowed report is still published, but already marked as processed.
            Assert.Equal(step == 's', Assert.Single(published).processed);
        }
    }

    [Fact]
    public void HandlersOfAKeyRunFromTheLastAndMayTakeTheReport()
    {
        var calls = new List<string>();
        var critical = 0;
        manager.CriticalExceptionReceived += () => critical++;
        AddRow(20, "TAKEN", row => (row.ViewMode, row.IsCritical) = (ExceptionViewType.FloatingMessage, 1));
        ExceptionHandler first = report =>
        {
            calls.Add("first");
            return false;
        };
        manager.AddHandler(first, "TAKEN");
        // Stands between the other two to show that a handler's exception does not keep the
        // remaining ones from running.
        manager.AddHandler(_ => throw new InvalidOperationException("handler"), "TAKEN");
        ExceptionHandler last = report =>
        {
            calls.Add("last " + report.key);
            // True takes the report but does not end the round: the handler named first is still
            // called afterwards.
            return true;
        };
        manager.AddHandler(last, "TAKEN", "OTHER");

        // Reported by number, yet the handlers are found and called with the key of row 20.
        Exc.Report(20);
        Assert.Equal(["last TAKEN", "first"], calls);
        // Being taken outweighs the row: it asks for a message and is critical, but nothing is
        // displayed and the critical event stays silent.
        Assert.True(published[^1] is { processed: true, displayed: false });
        Assert.Equal(0, critical);

        // No key is given here, although the handler was added under two.
        manager.RemoveHandler(last);
        calls.Clear();
        Exc.Report(new ExceptionArgs("TAKEN") { message = "for players" });
        Assert.Equal(["first"], calls);
    }

    /// <summary>
    /// A row with view mode 0 shows nothing, and neither does a report without a message. A row for
    /// admins only is hidden from players unless it is critical as well.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, "own text", true)]
    [InlineData(1, 0, 0, null, false)]
    [InlineData(0, 0, 0, "own text", false)]
    [InlineData(2, 1, 0, "own text", false)]
    [InlineData(2, 1, 1, "own text", true)]
    [InlineData(3, 0, 0, "own text", true)]
    public void TheRowDecidesWhetherPlayersSeeAReport(int viewMode, int adminOnly, int critical, string? message, bool displayed)
    {
        AddRow(20, "SHOWN", row => (row.ViewMode, row.AdminOnly, row.IsCritical) = (viewMode, adminOnly, critical));
        Exc.Report(new ExceptionArgs("SHOWN") { message = message });
        Assert.Equal(displayed, published[^1].displayed);
        Assert.Equal(displayed ? 1 : 0, lines.Count(line => line.Text.EndsWith("Report Info own text")));
    }

    [Fact]
    public void AMessageWhoseColourCannotBeReadIsShownAllTheSame()
    {
        AddRow(20, "SHOWN", row => (row.ViewMode, row.MessageColor) = (ExceptionViewType.FloatingMessage, "red"));
        Exc.Report(new ExceptionArgs("SHOWN") { message = "own text" });
        Assert.True(published[^1].displayed);
        Assert.Single(lines, line => line.Text.EndsWith("Report Info own text"));
    }

    [Fact]
    public void RowsPassReportsOnButNotInACircle()
    {
        AddRow(20, "FIRST", row => row.Pass = 21);
        AddRow(21, "SECOND");
        Exc.Report("FIRST", data: "data");
        // The passed report is handled inside the first one, so SECOND is published before FIRST,
        // which is then marked as processed.
        Assert.Equal([("Pass", "SECOND", false), ("Exception id:20", "FIRST", true)], published.Select(report => (report.resultTitle, report.key, report.processed)));

        published.Clear();
        // Now 20 leads to 21 and 21 back to 20, and the row of runtime errors points into the
        // circle too. The innermost report is published first, so the one that ends the circle
        // heads the list and the original closes it.
        Row(21).Pass = 20;
        Row(12).Pass = 20;
        Exc.Report("FIRST");
        Assert.Equal(["CheckPassEvent exception", "Pass", "Pass", "Exception id:20"], published.Select(report => report.resultTitle));
    }

    [Fact]
    public void AListenerThatAlwaysThrowsEndsInAFewLines()
    {
        manager.ExceptionReceived += _ => throw new InvalidOperationException("listener");
        Exc.Report(ExcMap.RUNTIME_WARNING);
        Assert.InRange(lines.Count, 8, 12);
        lines.Clear();
        // The second round must be as long as the first: the guard that stops the repetition may
        // not stay closed afterwards.
        Exc.Report(ExcMap.RUNTIME_WARNING);
        Assert.InRange(lines.Count, 8, 12);
    }

    [Fact]
    public void ACounterFallsOnlyBetweenStartAndStop()
    {
        var counter = new GreedyCounter(criticalAmount: 10, greedDuration: 1);
        counter.Start();
        counter.CurrentAmount = 5;
        // The running counter loses 2 of its 5 in these frames; the same number of frames after
        // Stop takes nothing more.
        playground.host.Step(150);
        counter.Stop();
        playground.host.Step(150);
        Assert.Equal(3, counter.CurrentAmount);
    }

    [Fact]
    public void ReportsOfOtherThreadsAreProcessedOnTheMainOne()
    {
        Elsewhere(() => Exc.Report(ExcMap.RUNTIME_WARNING, "elsewhere"));
        // The log line is written at once on the reporting thread, while publishing waits for the
        // next frame.
        Assert.Empty(published);
        Assert.Single(lines);
        playground.host.Step();
        // The stack is that of the thread that reported, not of the frame that processed it.
        Assert.Contains(nameof(Elsewhere), Assert.Single(published).resultMessage);

        Elsewhere(() => Exc.Report(ExcMap.RUNTIME_WARNING, "at the end"));
        // No frame follows, so disposing has to process what is still queued.
        playground.permanent.Dispose();
        Assert.Equal("at the end", published[^1].title);
    }

    private static void Elsewhere(Action action)
    {
        // Joining makes sure that the report has been made before the test goes on.
        var thread = new Thread(() => action());
        thread.Start();
        thread.Join();
    }

    private void AddRow(int id, string title, Action<ExceptionsEntry>? fill = null)
    {
        var row = new ExceptionsEntry { Id = id, Title = title };
        // The row is filled before it enters the map, so it is never found half set.
        fill?.Invoke(row);
        playground.permanent.content!.GetMap<ExceptionsEntry>().Add(id, row);
    }

    private ExceptionsEntry Row(int id) => playground.permanent.content!.GetMap<ExceptionsEntry>()[id];

    private void Receive(string text, string stack, LogKind kind)
    {
        // A report from another thread calls this on that thread, so adding to the list is locked.
        lock (lines)
            lines.Add((text, kind));
    }
}
