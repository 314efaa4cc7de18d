namespace Quarn.ContentBuilder.Checks;

/// <summary>Something wrong in a source, in the form that editors can jump to.</summary>
/// <param name="File">Below the content folder.</param>
/// <param name="Line">0 speaks of the whole file.</param>
/// <param name="IsAdvice">Stops the build only with "check --strict".</param>
internal sealed record Problem(string File, int Line, string Text, bool IsAdvice)
{
    public override string ToString() => $"content/{File}{(Line > 0 ? $"({Line})" : "")}: {(IsAdvice ? "warning" : "error")}: {Text}";
}
