namespace Quarn.ContentBuilder.Checks;

/// <summary>Reports problems in one JSON file, each at the line of the member that its path leads to.</summary>
internal sealed class DescriptionCheck(Sources sources, string file)
{
    public bool IsSound { get; private set; } = true;

    public void Need(bool isSound, string text, params ReadOnlySpan<object> path)
    {
        if (!isSound)
            Error(text, path);
    }

    public void Error(string text, params ReadOnlySpan<object> path)
    {
        IsSound = false;
        sources.Problems.Add(file, sources.LineOf(file, path), text);
    }

    public void Advise(string text, params ReadOnlySpan<object> path) => sources.Problems.Advise(file, sources.LineOf(file, path), text);
}
