namespace Quarn.ContentBuilder.Checks;

/// <summary>Collects everything that is wrong, so that one run tells it all.</summary>
internal sealed class Problems
{
    private readonly List<Problem> all = [];

    /// <summary>As they were found; several outputs may have found the same.</summary>
    public IReadOnlyList<Problem> All => all;

    /// <summary>
    /// Each once: causes as they were found, then the other errors, then advice, both by file and line. Follow-ups wait until no cause is left.
    /// </summary>
    public IEnumerable<Problem> Sorted
    {
        get
        {
            var causes = all.FindAll(problem => problem.Kind == ProblemKind.Cause);
            var others = all.Where(problem => causes.Count == 0 || problem.Kind == ProblemKind.Finding)
                .OrderBy(problem => problem.IsAdvice).ThenBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line);
            return causes.Concat(others).DistinctBy(problem => problem.ToString());
        }
    }

    public bool HasErrors => all.Exists(problem => !problem.IsAdvice);

    public void Add(Problem problem) => all.Add(problem);

    public void Add(string file, int line, string text) => Add(new Problem(file, line, text, IsAdvice: false));

    public void Advise(string file, int line, string text) => Add(new Problem(file, line, text, IsAdvice: true));

    /// <summary>The errors that the reader finds count as causes.</summary>
    public T WhileReading<T>(Func<T> read)
    {
        int first = all.Count;
        var result = read();
        Mark(first, ProblemKind.Cause);
        return result;
    }

    /// <summary>Gives a kind to the findings from this index of <see cref="All"/> on. Advice is never a cause.</summary>
    public void Mark(int first, ProblemKind kind)
    {
        for (int i = first; i < all.Count; i++)
        {
            if (all[i].Kind == ProblemKind.Finding && !(all[i].IsAdvice && kind == ProblemKind.Cause))
                all[i] = all[i] with { Kind = kind };
        }
    }
}
