namespace Quarn.Client.Tests.Core;

/// <summary>Listens to error reports, so that a test can look at them and the log stays quiet.</summary>
internal sealed class Reports : IDisposable
{
    public readonly List<ExceptionArgs> All = [];

    public Reports() => Exc.ExceptionReceived += All.Add;

    public IEnumerable<string?> Keys => All.Select(report => report.key);

    public void Dispose() => Exc.ExceptionReceived -= All.Add;
}
