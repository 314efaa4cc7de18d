/*
 * Generates one source file for each table in the additional files named tables.schema. Initialize
 * selects those files and passes their path and text to Write, which parses the text, reports the
 * schema's errors at their lines, and lets a TableWriter produce each class.
 */
using System.IO;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Quarn.Generators.ContentTables;

/// <summary>Turns the content tables' schema into their classes.</summary>
[Generator]
public sealed class ContentTableGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor Mistake = new(
        "QT0001", "Mistake in the table schema", "{0}", "Content", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        IncrementalValuesProvider<(string Path, string Text)> schemas = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(file.Path) == "tables.schema")
            .Select((file, cancellation) => (file.Path, file.GetText(cancellation)?.ToString() ?? ""));
        context.RegisterSourceOutput(schemas, (output, file) => Write(output, file.Path, file.Text));
    }

    private static void Write(SourceProductionContext output, string path, string text)
    {
        TableSchema schema = TableSchema.Parse(text);
        foreach (SchemaError error in schema.Errors)
        {
            var place = new LinePosition(error.Line - 1, 0);
            output.ReportDiagnostic(Diagnostic.Create(Mistake, Location.Create(path, default, new LinePositionSpan(place, place)), error.Message));
        }

        // One error withholds the classes of all the file's tables, so a TableWriter gets only a
        // schema whose links and lists have been resolved.
        if (schema.Errors.Count > 0)
            return;
        foreach (SchemaTable table in schema.Tables)
            output.AddSource($"{table.Namespace}.{table.EntryName}.g.cs", SourceText.From(new TableWriter(schema, table).Write(), Encoding.UTF8));
    }
}
