/*
 * Runs the content table generator on small faulty schemas and checks the one diagnostic that
 * comes back: its severity, message, file and line. The nested Schema class hands the text to the
 * generator as an in-memory additional file. No mistake may lead to generated code.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Quarn.Generators.ContentTables;

namespace Quarn.Client.Tests.Generators;

public class ContentTableGeneratorTests
{
    private const string Owner = "owner Test str=Id\n  id:int\n";

    [Theory]
    [InlineData(Owner + "  friend:>frend", 3, "unknown table \"frend\"")]
    [InlineData(Owner + "  id:int", 3, "stands twice")]
    [InlineData(Owner + "  size:number", 3, "unknown type \"number\"")]
    [InlineData("owner Test str=Name,Id\n  id:int", 1, "label Name has no property")]
    [InlineData(Owner + "  lists: Friends=friend\nfriend Test str=Id\n  id:int", 3, "friend is no link table of owner")]
    [InlineData(Owner + "friend Test LINK master=Owner str=Id\n  id:int owner:int", 3, "master Owner is no such column")]
    public void AMistakeInTheSchemaFailsTheBuildAndNamesItsLine(string schema, int line, string message)
    {
        var result = CSharpGeneratorDriver.Create(new ContentTableGenerator())
            .AddAdditionalTexts([new Schema(schema)])
            .RunGenerators(CSharpCompilation.Create("test")).GetRunResult();

        Diagnostic mistake = Assert.Single(result.Diagnostics);
        Assert.Equal(DiagnosticSeverity.Error, mistake.Severity);
        Assert.Contains(message, mistake.GetMessage());
        // Line positions count from 0, the schema lines in the cases from 1.
        Assert.Equal(("tables.schema", line), (mistake.Location.GetLineSpan().Path, mistake.Location.GetLineSpan().StartLinePosition.Line + 1));
        Assert.Empty(result.GeneratedTrees);
    }

    private sealed class Schema(string text) : AdditionalText
    {
        public override string Path => "tables.schema";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
