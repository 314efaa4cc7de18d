namespace Quarn.ContentBuilder.Checks;

/// <summary>Collects everything that is wrong, so that one run tells it all.</summary>
internal sealed class Problems
{
    private readonly List<Problem> all = [];

    public IReadOnlyList<Problem> All => all;

    public bool HasErrors => all.Exists(problem => !problem.IsAdvice);

    public void Add(string file, int line, string text) => all.Add(new Problem(file, line, text, IsAdvice: false));

    public void Advise(string file, int line, string text) => all.Add(new Problem(file, line, text, IsAdvice: true));
}
