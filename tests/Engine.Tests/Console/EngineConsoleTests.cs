/*
 * Checks how the console hands lines to its receivers and what it records of errors, exceptions
 * and failed asserts. The console is static, so the constructor and Dispose both reset it:
 * receivers and lines of one test must not reach the next. The tests write first and then read
 * back through a receiver or RecentLines, whose last entry is the newest.
 */
using System.Diagnostics;

namespace Quarn.Engine.Tests.Console;

public sealed class EngineConsoleTests : IDisposable
{
    public EngineConsoleTests() => EngineConsole.ResetStatics();

    public void Dispose() => EngineConsole.ResetStatics();

    [Fact]
    public void EveryReceiverHearsEveryLineOfEveryThreadThoughOneThrowsAndOneWrites()
    {
        var heard = new List<string>();
        EngineConsole.Received += (_, _, _) => throw new InvalidOperationException("deaf");
        EngineConsole.Received += (text, _, _) =>
        {
            // Without this guard the echo would be echoed in turn, without end.
            if (!text.StartsWith("echo"))
                EngineConsole.Write("echo of " + text);
        };
        EngineConsole.Received += (text, _, _) =>
        {
            // Lines come from two threads, and a List must not be changed by both at once.
            lock (heard)
                heard.Add($"{text}, thread {Environment.CurrentManagedThreadId}");
        };

        var threads = new[] { "a", "b" }.Select(name => new Thread(() =>
        {
            for (int i = 0; i < 100; i++)
                EngineConsole.Write(name + i);
        })).ToArray();
        foreach (var thread in threads)
            thread.Start();
        foreach (var thread in threads)
            thread.Join();

        // Two threads times 100 lines, each heard with its echo: 2 * 100 * 2 = 400.
        Assert.Equal(400, heard.Distinct().Count());
        Assert.Contains($"echo of b99, thread {threads[1].ManagedThreadId}", heard);
    }

    [Fact]
    public void AReceiverThatAnswersItselfDoesNotEndTheProcess()
    {
        // Writing from within a receiver calls that receiver again. Unless the console sets a
        // bound, the stack overflows, which no catch can stop.
        EngineConsole.Received += (text, _, _) => EngineConsole.Write(text);
        EngineConsole.Write("again");
        EngineConsole.Write("still here");
        Assert.Equal("still here", EngineConsole.RecentLines()[^1].Text);
    }

    [Fact]
    public void FaultsCarryTheStackOfTheirOrigin()
    {
        EngineConsole.Error("told");
        EngineConsole.Exception(Caught(() => throw new FormatException("thrown", new IOException("cause"))));
        EngineConsole.Exception(new FormatException("never thrown"));

        // The third exception was never thrown and has no stack of its own, so its line can only
        // get one from where it was reported.
        Assert.All(EngineConsole.RecentLines(), line => Assert.Contains(nameof(FaultsCarryTheStackOfTheirOrigin), line.Stack));
        Assert.Equal(["told", "FormatException: thrown", "FormatException: never thrown"], EngineConsole.RecentLines().Select(line => line.Text));
        Assert.Contains("cause", EngineConsole.RecentLines()[1].Stack);
        // The dot keeps the name of this test class from matching; only frames of the console
        // itself would.
        Assert.DoesNotContain(nameof(EngineConsole) + ".", EngineConsole.RecentLines()[0].Stack);
    }

    [Fact]
    public void AFailedAssertIsALineAndNotTheEnd()
    {
        using (new UnhandledFaults())
            Debug.Fail("The list is empty.");
        var line = Assert.Single(EngineConsole.RecentLines());
        Assert.Equal((LogKind.Assert, "Assertion failed. The list is empty."), (line.Kind, line.Text));
    }

    private static Exception Caught(Action action) => Record.Exception(action)!;
}
