namespace Quarn.ContentBuilder.Checks;

/// <summary>Tells root causes from their possible consequences, which are hidden until the causes are fixed.</summary>
internal enum ProblemKind
{
    /// <summary>A rule does not hold.</summary>
    Finding,

    /// <summary>A file, a cell or a link cannot be read. Much else may follow from that.</summary>
    Cause,

    /// <summary>Found by a rule that has read a damaged source, so it may be untrue.</summary>
    FollowUp,
}

/// <summary>An error or warning in a source file, printed in the form that editors can jump to.</summary>
/// <param name="File">The path, relative to the content folder.</param>
/// <param name="Line">The line number; 0 means the whole file.</param>
/// <param name="IsAdvice">True for a warning, which stops the build only with "check --strict".</param>
internal sealed record Problem(string File, int Line, string Text, bool IsAdvice)
{
    public ProblemKind Kind { get; init; }

    public override string ToString() => $"content/{File}{(Line > 0 ? $"({Line})" : "")}: {(IsAdvice ? "warning" : "error")}: {Text}";
}
