using System.Diagnostics;
using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>What became of an output.</summary>
/// <param name="Content">None if it could not be made.</param>
/// <param name="Inputs">What it was made from.</param>
/// <param name="Time">None for one that was taken from the last build.</param>
internal sealed record Product(Output Output, byte[]? Content, string[] Inputs, IReadOnlyList<Problem> Problems, TimeSpan? Time)
{
    /// <summary>What its writer threw. Mostly a wrong source is behind it, which a rule tells about in better words.</summary>
    public Exception? Failure { get; private init; }

    public bool IsNew => Time != null;

    public static Product Make(Output output, SourceFiles files)
    {
        var sources = new Sources(files);
        long start = Stopwatch.GetTimestamp();
        try
        {
            byte[]? content = null;
            sources.Run(_ => content = output.Make(sources));
            return new Product(output, content, [.. sources.Inputs], sources.Problems.All, Stopwatch.GetElapsedTime(start));
        }
        catch (Exception failure)
        {
            return new Product(output, null, [], sources.Problems.All, Stopwatch.GetElapsedTime(start)) { Failure = failure };
        }
    }
}
