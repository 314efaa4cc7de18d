namespace Quarn.Game;

/// <summary>Keeps every error that reaches the console, from any thread.</summary>
internal sealed class ErrorLines
{
    private readonly List<string> lines = [];

    public ErrorLines() => EngineConsole.Received += Take;

    /// <summary>Writes them once more, below everything else. Answers whether there were any.</summary>
    public bool Repeat(TextWriter output)
    {
        lock (lines)
        {
            if (lines.Count == 0)
                return false;
            output.WriteLine($"{lines.Count} errors:");
            foreach (string line in lines)
                output.WriteLine(line);
            return true;
        }
    }

    private void Take(string text, string stack, LogKind kind)
    {
        if (kind is LogKind.Log or LogKind.Warning)
            return;
        lock (lines)
            lines.Add($"{kind}: {text}");
    }
}
