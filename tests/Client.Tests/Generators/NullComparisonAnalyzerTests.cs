/*
 * Compiles a small class around one statement, runs the analyzer on it and counts the reports. The
 * class has a kept field and property of an engine type, a string field and a method, so that the
 * statements can show both what is reported and what is exempt.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Quarn.Generators;

namespace Quarn.Client.Tests.Generators;

public class NullComparisonAnalyzerTests
{
    [Theory]
    [InlineData("_ = kept == null;", true)]
    [InlineData("_ = null != Kept;", true)]
    [InlineData("_ = kept?.Name;", true)]
    [InlineData("_ = kept ?? Kept;", true)]
    [InlineData("kept ??= Kept;", true)]
    [InlineData("_ = Kept is { };", true)]
    [InlineData("_ = kept.Exists();", false)]
    [InlineData("_ = kept.OrNone()?.Name;", false)]
    [InlineData("_ = Transform.Parent?.Name;", false)] // the engine never gives a destroyed object
    [InlineData("var fresh = GetParent(); _ = fresh == null;", false)]
    [InlineData("_ = text == null;", false)]
    public async Task FindsWhatADestroyedObjectWouldPass(string statement, bool isFault)
    {
        // With two dollar signs single braces are plain text, and {{statement}} is the insertion.
        string code = $$"""
            using Quarn.Engine;
            class Sample : Component
            {
                Transform? kept;
                string? text;
                Transform? Kept { get; set; }
                Transform? GetParent() => Transform.Parent;
                void Use() { {{statement}} }
            }
            """;
        // The runtime's own list of assembly paths lets the sample refer to the engine as the test
        // process does.
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Select(path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText(code)], references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));
        // A statement that does not compile could pass as unreported for the wrong reason.
        Assert.DoesNotContain(compilation.GetDiagnostics(), found => found.Severity == DiagnosticSeverity.Error);

        var faults = await compilation.WithAnalyzers([new NullComparisonAnalyzer()]).GetAnalyzerDiagnosticsAsync();
        Assert.Equal(isFault ? 1 : 0, faults.Length);
    }
}
