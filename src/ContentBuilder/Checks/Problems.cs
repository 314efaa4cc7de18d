namespace Quarn.ContentBuilder.Checks;

/// <summary>Collects all errors and warnings, so that one run reports them all.</summary>
internal sealed class Problems
{
    private readonly List<Problem> all = [];

    /// <summary>All problems in the order found, with duplicates: several outputs may have found the same.</summary>
    public IReadOnlyList<Problem> All => all;

    /// <summary>
    /// The problems without duplicates: causes in the order found, then the other errors, then advice, both by file and line.
    /// Follow-ups are left out while any cause remains.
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

    /// <summary>Runs a reader, and marks the errors that it reports as causes.</summary>
    public T WhileReading<T>(Func<T> read)
    {
        int first = all.Count;
        var result = read();
        Mark(first, ProblemKind.Cause);
        return result;
    }

    /// <summary>Sets the kind of the findings from this index of <see cref="All"/> on. Advice is never a cause.</summary>
    public void Mark(int first, ProblemKind kind)
    {
        for (int i = first; i < all.Count; i++)
        {
            if (all[i].Kind == ProblemKind.Finding && !(all[i].IsAdvice && kind == ProblemKind.Cause))
                all[i] = all[i] with { Kind = kind };
        }
    }
}
