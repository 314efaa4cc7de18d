/*
 * Compiles a sample with some added code, runs the type table analyzer against an in-memory table
 * and compares the report as text, with file, line, column and proposed entry. Sample and Lines
 * belong together: the table lists what the sample contains, so reports can come from the added
 * code alone. A case without an expected line demands that nothing is reported.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;
using Quarn.Generators;

namespace Quarn.Client.Tests.Generators;

public class TypeTableAnalyzerTests
{
    /// <summary>
    /// Declares the types that the headings name, since a heading whose type is unknown to the
    /// compilation is skipped.
    /// </summary>
    private const string Sample = """
        interface IContextInstance;
        interface IWindow : IContextInstance;
        class IdAttribute(int id) : System.Attribute { public int Id => id; }
        class SwitchesAttribute : System.Attribute;
        class CommandAttribute : System.Attribute;
        [Id(15)] class Start : IWindow;
        """;

    private static readonly string[] Lines =
        ["classes of IContextInstance", "classes of IWindow", "  15 = Start", "marked SwitchesAttribute", "methods CommandAttribute", "  Menu.Open"];

    /// <param name="missing">The line that the build asks for, if any.</param>
    /// <param name="below">The heading's number.</param>
    [Theory]
    [InlineData("")]
    [InlineData("[Id(30)] class Diary : Start;", "30 = Diary", 2)]
    [InlineData("namespace Late { class Diary : IWindow; }", "Late.Diary", 2)]
    [InlineData("namespace Late { class Shelf { class Box { class Diary : IWindow; } } }", "Late.Shelf+Box+Diary", 2)]
    [InlineData("abstract class Diary : IWindow; class Diary<T> : IWindow;")]
    [InlineData("class Service : IContextInstance;")]
    [InlineData("namespace Late { [Switches] static class Faults; }", "Late.Faults", 4)]
    [InlineData("namespace Late { class Menu { [Command] void Open() { } [Command] void Close() { } } }", "Menu.Close", 5)]
    public async Task WhatTheGameCouldNotFindFailsTheBuild(string added, string? missing = null, int below = 0)
    {
        var compilation = CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText(Sample + added)],
            [MetadataReference.CreateFromFile(typeof(object).Assembly.Location)], new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.DoesNotContain(compilation.GetDiagnostics(), found => found.Severity == DiagnosticSeverity.Error);

        var faults = await compilation.WithAnalyzers([new TypeTableAnalyzer()], new AnalyzerOptions([new Table()])).GetAnalyzerDiagnosticsAsync();

        // The parameter below counts from 1, the array from 0. For Late.Diary the expected place
        // is type-table.txt(2,1), with column 1 because headings are not indented.
        Assert.Equal(missing == null ? [] : [$"type-table.txt({below},1): Add the line \"  {missing}\" below \"{Lines[below - 1]}\"."], faults.Select(TextOf));
    }

    private static string TextOf(Diagnostic fault)
    {
        var place = fault.Location.GetLineSpan();
        // Drops the first sentence of the message, which ends at the first full stop followed by a
        // space; the limit of 2 keeps the rest in one piece.
        return $"{place.Path}({place.StartLinePosition.Line + 1},{place.StartLinePosition.Character + 1}): {fault.GetMessage().Split(". ", 2)[1]}";
    }

    private sealed class Table : AdditionalText
    {
        public override string Path => "type-table.txt";

        public override SourceText GetText(CancellationToken cancellationToken = default) =>
            SourceText.From(string.Join('\n', Lines));
    }
}
