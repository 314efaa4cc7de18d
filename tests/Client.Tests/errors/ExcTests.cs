/*
 * Checks how Exc behaves without the exceptions manager: a report that nobody hears ends up in the
 * log, and a listener that throws does not disturb the code that reports. The lines are gathered
 * from the static console event, which Dispose leaves again.
 */
namespace Quarn.Client.Tests.Errors;

public sealed class ExcTests : IDisposable
{
    private readonly List<string> lines = [];
    /// <summary>
    /// Kept in a field because unsubscribing needs the same delegate that was subscribed.
    /// </summary>
    private readonly LogReceiver receive;

    public ExcTests()
    {
        receive = (text, _, _) => lines.Add(text);
        EngineConsole.Received += receive;
    }

    public void Dispose() => EngineConsole.Received -= receive;

    [Fact]
    public void ReportsGoToTheLogWhileNobodyListens()
    {
        // The braces in the message must survive unformatted, and the second line falls back to
        // the type name because ToString of Broken throws.
        Exc.Report("OWN_KEY", "title", new Broken(), "data", new InvalidOperationException("message {0}"));
        Exc.Report(new ExceptionArgs(7, "prepared"));

        Assert.Equal(
            [
                "[Error]: message {0}\n",
                $"[Error]: No subscribers to exception OWN_KEY title {typeof(Broken).FullName} data",
                "[Error]: No subscribers to exception 7 prepared null null",
            ],
            lines);
    }

    [Fact]
    public void AFailingListenerDoesNotReachTheReporter()
    {
        Action<ExceptionArgs> fail = _ => throw new InvalidOperationException("listener failed");
        Exc.ExceptionReceived += fail;
        Exc.Report(ExcMap.RUNTIME_ERROR, "lost");
        Exc.ExceptionReceived -= fail;

        // The report itself is logged first, then the listener's exception.
        Assert.Equal(2, lines.Count);
        Assert.Contains("RUNTIME_ERROR lost", lines[0]);
        Assert.Contains("listener failed", lines[1]);
    }

    private sealed class Broken
    {
        public override string ToString() => throw new InvalidOperationException("destroyed");
    }
}
