namespace Quarn.ContentBuilder.Checks;

internal enum ProblemKind
{
    /// <summary>A rule does not hold.</summary>
    Finding,

    /// <summary>A file, a cell or a link cannot be read. Much else may follow from that.</summary>
    Cause,

    /// <summary>Found by a rule that has read a damaged source, so it may be untrue.</summary>
    FollowUp,
}

/// <summary>Something wrong in a source, in the form that editors can jump to.</summary>
/// <param name="File">Below the content folder.</param>
/// <param name="Line">0 speaks of the whole file.</param>
/// <param name="IsAdvice">Stops the build only with "check --strict".</param>
internal sealed record Problem(string File, int Line, string Text, bool IsAdvice)
{
    public ProblemKind Kind { get; init; }

    public override string ToString() => $"content/{File}{(Line > 0 ? $"({Line})" : "")}: {(IsAdvice ? "warning" : "error")}: {Text}";
}
