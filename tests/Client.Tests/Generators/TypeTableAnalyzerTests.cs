using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;
using Quarn.Generators;

namespace Quarn.Client.Tests.Generators;

public class TypeTableAnalyzerTests
{
    private const string Sample = """
        interface IContextInstance;
        interface IWindow : IContextInstance;
        class IdAttribute(int id) : System.Attribute { public int Id => id; }
        [Id(15)] class Start : IWindow;
        """;

    /// <param name="missing">The line that the build asks for, if any.</param>
    [Theory]
    [InlineData("", null)]
    [InlineData("[Id(30)] class Diary : Start;", "30 = Diary")]
    [InlineData("namespace Late { class Diary : IWindow; }", "Late.Diary")]
    [InlineData("abstract class Diary : IWindow; class Diary<T> : IWindow;", null)]
    [InlineData("class Service : IContextInstance;", null)]
    public async Task AClassThatTheGameCouldNotFindFailsTheBuild(string added, string? missing)
    {
        var compilation = CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText(Sample + added)],
            [MetadataReference.CreateFromFile(typeof(object).Assembly.Location)], new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.DoesNotContain(compilation.GetDiagnostics(), found => found.Severity == DiagnosticSeverity.Error);

        var faults = await compilation.WithAnalyzers([new TypeTableAnalyzer()], new AnalyzerOptions([new Table()])).GetAnalyzerDiagnosticsAsync();

        Assert.Equal(missing == null ? [] : [$"type-table.txt(2,1): Add the line \"  {missing}\" below \"classes of IWindow\"."], faults.Select(TextOf));
    }

    private static string TextOf(Diagnostic fault)
    {
        var place = fault.Location.GetLineSpan();
        return $"{place.Path}({place.StartLinePosition.Line + 1},{place.StartLinePosition.Character + 1}): {fault.GetMessage().Split(". ", 2)[1]}";
    }

    private sealed class Table : AdditionalText
    {
        public override string Path => "type-table.txt";

        public override SourceText GetText(CancellationToken cancellationToken = default) =>
            SourceText.From("classes of IContextInstance\nclasses of IWindow\n  15 = Start\n");
    }
}
