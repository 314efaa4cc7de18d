using System.Diagnostics;
using Quarn.ContentBuilder.Checks;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>The result of building one output.</summary>
/// <param name="Content">Null if it could not be made.</param>
/// <param name="Inputs">The source files and folders that it was made from.</param>
/// <param name="InputsHash">See <see cref="SourceFiles.HashOf(IEnumerable{string})"/>.</param>
/// <param name="Time">How long it took to build; null if it was reused from the last build.</param>
internal sealed record Product(Output Output, byte[]? Content, string[] Inputs, string InputsHash, IReadOnlyList<Problem> Problems, TimeSpan? Time)
{
    /// <summary>The exception that its writer threw. The cause is usually an invalid source, which a rule reports more clearly.</summary>
    public Exception? Failure { get; private init; }

    public bool IsNew => Time != null;

    /// <summary>The finished file's path, relative to the output folder.</summary>
    public string Path { get; } = Content == null || Output.Stamp == null ? Output.Path : Output.Path.Insert(Output.Path.LastIndexOf('.'), Output.Stamp(Content));

    public static Product Make(Output output, SourceFiles files)
    {
        var sources = new Sources(files);
        long start = Stopwatch.GetTimestamp();
        try
        {
            byte[]? content = null;
            sources.Run(_ => content = output.Make(sources));
            return new Product(output, content, [.. sources.Inputs], files.HashOf(sources.Inputs), sources.Problems.All, Stopwatch.GetElapsedTime(start));
        }
        catch (Exception failure)
        {
            return new Product(output, null, [], "", sources.Problems.All, Stopwatch.GetElapsedTime(start)) { Failure = failure };
        }
    }
}
