using System.Collections.Immutable;
using System.IO;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Quarn.Generators;

/// <summary>Reports classes that are missing in "type-table.txt", such as those of a new record or window: the game would not find them.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class TypeTableAnalyzer : DiagnosticAnalyzer
{
    private const string FileName = "type-table.txt";
    private const string Heading = "classes of ";

    /// <summary>The section of all services. Nobody asks for it, so it need not be complete.</summary>
    private const string Services = Heading + "IContextInstance";

    private static readonly DiagnosticDescriptor Rule = new(
        "QUARN002", "Class missing in the type table", "The game cannot find {0}. Add the line \"  {1}\" below \"{2}\".",
        "Client", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.Analyze | GeneratedCodeAnalysisFlags.ReportDiagnostics);
        context.RegisterCompilationStartAction(start =>
        {
            var file = start.Options.AdditionalFiles.FirstOrDefault(file => Path.GetFileName(file.Path) == FileName);
            if (file?.GetText(start.CancellationToken) is not { } text)
                return;
            var sections = Read(file.Path, text, start.Compilation);
            start.RegisterSymbolAction(symbol => Check(symbol, (INamedTypeSymbol)symbol.Symbol, sections), SymbolKind.NamedType);
        });
    }

    private static List<Section> Read(string path, SourceText text, Compilation client)
    {
        var sections = new List<Section>();
        HashSet<ISymbol?> listed = new(SymbolEqualityComparer.Default);
        foreach (var line in text.Lines)
        {
            string words = line.ToString();
            if (words.StartsWith(" ", StringComparison.Ordinal))
            {
                listed.Add(client.GetTypeByMetadataName(words.Substring(words.LastIndexOf(' ') + 1)));
                continue;
            }

            listed = new(SymbolEqualityComparer.Default);
            if (words.StartsWith(Heading, StringComparison.Ordinal) && words != Services && client.GetTypeByMetadataName(words.Substring(Heading.Length)) is { } asked)
                sections.Add(new Section(words, Location.Create(path, line.Span, text.Lines.GetLinePositionSpan(line.Span)), asked, listed));
        }

        return sections;
    }

    private static void Check(SymbolAnalysisContext context, INamedTypeSymbol type, List<Section> sections)
    {
        if (type.IsAbstract || type.IsGenericType)
            return;
        foreach (var section in sections)
        {
            if (IsOrDerives(type, section.Asked) && !section.Listed.Contains(type))
                context.ReportDiagnostic(Diagnostic.Create(Rule, section.Place, type.Name, EntryOf(type), section.Heading));
        }
    }

    private static bool IsOrDerives(INamedTypeSymbol type, INamedTypeSymbol asked)
    {
        if (type.AllInterfaces.Contains(asked, SymbolEqualityComparer.Default))
            return true;
        for (INamedTypeSymbol? ancestor = type; ancestor != null; ancestor = ancestor.BaseType)
        {
            if (SymbolEqualityComparer.Default.Equals(ancestor, asked))
                return true;
        }
        return false;
    }

    private static string EntryOf(INamedTypeSymbol type)
    {
        var id = type.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == "IdAttribute");
        return id == null ? type.ToDisplayString() : $"{id.ConstructorArguments[0].Value} = {type.ToDisplayString()}";
    }

    private sealed record Section(string Heading, Location Place, INamedTypeSymbol Asked, HashSet<ISymbol?> Listed);
}
