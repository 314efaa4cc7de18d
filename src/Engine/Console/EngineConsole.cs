using System.Collections.Immutable;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Quarn.Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

public delegate void LogReceiver(string text, string stack, LogKind kind);

public readonly record struct ConsoleLine(string Text, string Stack, LogKind Kind);

/// <summary>The log sink in which every line ends, the client's own included.</summary>
public static class EngineConsole
{
    private const int KeptLines = 500;

    // A receiver may write lines itself. Beyond this depth they are printed and kept, but not raised again.
    private const int MaxDepth = 32;

    private static readonly Queue<ConsoleLine> Recent = new(KeptLines);
    private static ImmutableArray<LogReceiver> receivers = [];

    [ThreadStatic]
    private static int depth;

    /// <summary>Raised for each line, synchronously on the writing thread.</summary>
    public static event LogReceiver? Received
    {
        add
        {
            if (value != null)
                ImmutableInterlocked.Update(ref receivers, (list, added) => list.Add(added), value);
        }
        remove
        {
            if (value != null)
                ImmutableInterlocked.Update(ref receivers, (list, removed) => list.Remove(removed), value);
        }
    }

    /// <summary>A copy of the last lines, the oldest first, for the message of a failing test.</summary>
    public static ConsoleLine[] RecentLines()
    {
        lock (Recent)
            return Recent.ToArray();
    }

    public static void Write(string text) => Report(text, "", LogKind.Log);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Warn(string text) => Report(text, CallerStack(withFiles: false), LogKind.Warning);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Error(string text) => Report(text, CallerStack(withFiles: true), LogKind.Error);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Exception(Exception exception, EngineObject? context = null)
    {
        string place = context == null ? "" : $" [{context.Description}]";
        string stack = exception.InnerException != null ? exception.ToString() : exception.StackTrace ?? CallerStack(withFiles: true);
        Report($"{exception.GetType().Name}: {exception.Message}{place}", stack, LogKind.Exception);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    internal static void Assert(string text) => Report(text, CallerStack(withFiles: true), LogKind.Assert);

    [ResetsStatics]
    internal static void ResetStatics()
    {
        receivers = [];
        lock (Recent)
            Recent.Clear();
    }

    private static void Report(string text, string stack, LogKind kind)
    {
        var line = new ConsoleLine(text, stack, kind);
        lock (Recent)
        {
            if (Recent.Count == KeptLines)
                Recent.Dequeue();
            Recent.Enqueue(line);
        }

        Print(line);
        if (depth == MaxDepth)
            return;

        depth++;
        foreach (var receiver in receivers)
        {
            try
            {
                receiver(text, stack, kind);
            }
            catch (Exception failure)
            {
                // Not to the receivers: the one that failed would fail again.
                Print(new ConsoleLine("A receiver of console lines failed.", failure.ToString(), LogKind.Exception));
            }
        }
        depth--;
    }

#pragma warning disable RS0030 // This is what everybody else uses in place of the system's console.
    private static void Print(ConsoleLine line)
    {
        try
        {
            if (line.Kind is LogKind.Log or LogKind.Warning)
                Console.Out.WriteLine(line.Text);
            else
                Console.Error.WriteLine(line.Stack.Length == 0 ? line.Text : line.Text + Environment.NewLine + line.Stack);
        }
        catch (IOException)
        {
            // The output leads to a full disk or a closed pipe: there is nobody left to tell.
        }
    }
#pragma warning restore RS0030

    // Skips this method and the one that asked. Finding file names takes milliseconds, too much for a warning in every frame.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static string CallerStack(bool withFiles) => new StackTrace(2, withFiles).ToString().TrimEnd();
}
