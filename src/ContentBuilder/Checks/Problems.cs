namespace Quarn.ContentBuilder.Checks;

/// <summary>Collects everything that is wrong, so that one run tells it all.</summary>
internal sealed class Problems
{
    private readonly List<Problem> all = [];

    /// <summary>As they were found; several outputs may have found the same.</summary>
    public IReadOnlyList<Problem> All => all;

    /// <summary>Each once, by file and line.</summary>
    public IEnumerable<Problem> Sorted => all.Distinct().OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line);

    public bool HasErrors => all.Exists(problem => !problem.IsAdvice);

    public void Add(Problem problem) => all.Add(problem);

    public void Add(string file, int line, string text) => Add(new Problem(file, line, text, IsAdvice: false));

    public void Advise(string file, int line, string text) => Add(new Problem(file, line, text, IsAdvice: true));
}
