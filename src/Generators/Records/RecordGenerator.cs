/*
 * Generates source from additional files named records.schema. Initialize passes path and text to
 * Write, which parses the schema and then either reports its mistakes or emits one source per
 * model plus one for the saved messages, never both. RecordSchema does the checking and
 * RecordWriter the writing.
 */
using System.IO;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Quarn.Generators.Records;

/// <summary>Turns the schema of the player's state into its classes.</summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor Mistake = new(
        "QR0001", "Mistake in the record schema", "{0}", "Model", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // Strings compare by value, so an unchanged file gives an equal pair and the output step
        // need not run again.
        IncrementalValuesProvider<(string Path, string Text)> schemas = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(file.Path) == "records.schema")
            .Select((file, cancellation) => (file.Path, file.GetText(cancellation)?.ToString() ?? ""));
        context.RegisterSourceOutput(schemas, (output, file) => Write(output, file.Path, file.Text));
    }

    private static void Write(SourceProductionContext output, string path, string text)
    {
        RecordSchema schema = RecordSchema.Parse(text);
        foreach (RecordError error in schema.Errors)
        {
            var place = new LinePosition(error.Line - 1, 0);
            output.ReportDiagnostic(Diagnostic.Create(Mistake, Location.Create(path, default, new LinePositionSpan(place, place)), error.Message));
        }

        if (schema.Errors.Count > 0)
            return;
        foreach (RecordModel model in schema.Models)
            output.AddSource($"SharedModel.{model.Name}.g.cs", SourceText.From(new RecordWriter(model).Write(), Encoding.UTF8));
        output.AddSource("SharedModel.SavedMessages.g.cs", SourceText.From(RecordWriter.WriteSavedMessages(schema), Encoding.UTF8));
    }
}
