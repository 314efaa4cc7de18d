namespace Quarn.Game;

/// <summary>Keeps every error that reaches the console, from any thread.</summary>
internal sealed class ErrorLines
{
    private readonly Dictionary<string, int> counts = [];

    public ErrorLines() => EngineConsole.Received += Take;

    /// <summary>Prints the errors again, below everything else and each only once. Returns whether there were any.</summary>
    public bool Repeat(TextWriter output)
    {
        lock (counts)
        {
            if (counts.Count == 0)
                return false;
            output.WriteLine($"Errors: {counts.Values.Sum()}");
            foreach (var (line, count) in counts)
                output.WriteLine(count == 1 ? line : $"{line} ({count} times)");
            return true;
        }
    }

    private void Take(string text, string stack, LogKind kind)
    {
        if (kind is LogKind.Log or LogKind.Warning)
            return;
        string line = $"{kind}: {text}";
        lock (counts)
            counts[line] = counts.GetValueOrDefault(line) + 1;
    }
}
