/*
 * Compares the compiled code with the sections of an additional text file and reports symbols that
 * have no entry there. Read turns the file into sections once per compilation, each with the type
 * that its heading names and the set of names listed below it. Check then runs for named types and
 * methods, asks Belongs whether a section wants the symbol, and looks its name up. The sections
 * are complete before the symbol action is registered and only read afterwards, which matters
 * because actions may run concurrently.
 */
using System.Collections.Immutable;
using System.IO;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Quarn.Generators;

/// <summary>Reports what is missing in "type-table.txt", such as the class of a new window or a method of the debug menu: the game would not find it.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class TypeTableAnalyzer : DiagnosticAnalyzer
{
    private const string FileName = "type-table.txt";
    private const string Classes = "classes of ";

    /// <summary>The section of all services. Nobody asks for it, so it need not be complete.</summary>
    private const string Services = Classes + "IContextInstance";

    private static readonly DiagnosticDescriptor Rule = new(
        "QUARN002", "Missing in the type table", "The game cannot find {0}. Add the line \"  {1}\" below \"{2}\".",
        "Client", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        // Generated types and methods have to be in the table too, so generated code is analyzed
        // and reported on.
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.Analyze | GeneratedCodeAnalysisFlags.ReportDiagnostics);
        context.RegisterCompilationStartAction(start =>
        {
            var file = start.Options.AdditionalFiles.FirstOrDefault(file => Path.GetFileName(file.Path) == FileName);
            if (file?.GetText(start.CancellationToken) is not { } text)
                return;
            var sections = Read(file.Path, text, start.Compilation);
            start.RegisterSymbolAction(symbol => Check(symbol, sections), SymbolKind.NamedType, SymbolKind.Method);
        });
    }

    /// <summary>Headings and entries both end with a name.</summary>
    private static List<Section> Read(string path, SourceText text, Compilation client)
    {
        var sections = new List<Section>();
        HashSet<string> listed = [];
        foreach (var line in text.Lines)
        {
            string words = line.ToString();
            // Without a space LastIndexOf gives -1 and the whole line is the name. "  15 = Start"
            // gives "Start", so the id of an entry is not compared.
            string name = words.Substring(words.LastIndexOf(' ') + 1);
            if (words.StartsWith(" ", StringComparison.Ordinal))
            {
                listed.Add(name);
                continue;
            }

            // The section holds a reference to this set, and the entries that follow fill it.
            // Below a skipped heading they go into a set that no section holds.
            listed = [];
            if (words != Services && client.GetTypeByMetadataName(name) is { } asked)
                sections.Add(new Section(words, Location.Create(path, line.Span, text.Lines.GetLinePositionSpan(line.Span)), asked, listed));
        }

        return sections;
    }

    private static void Check(SymbolAnalysisContext context, List<Section> sections)
    {
        foreach (var section in sections)
        {
            if (Belongs(context.Symbol, section) && !section.Listed.Contains(NameOf(context.Symbol)))
                context.ReportDiagnostic(Diagnostic.Create(Rule, section.Place, context.Symbol.Name, EntryOf(context.Symbol), section.Heading));
        }
    }

    /// <summary>
    /// A heading with the prefix wants concrete, non-generic types of the named kind; any other
    /// wants symbols that carry the named type as an attribute.
    /// </summary>
    private static bool Belongs(ISymbol symbol, Section section) => section.Heading.StartsWith(Classes, StringComparison.Ordinal)
        ? symbol is INamedTypeSymbol { IsAbstract: false, IsGenericType: false } type && IsOrDerives(type, section.Asked)
        : symbol.GetAttributes().Any(attribute => SymbolEqualityComparer.Default.Equals(attribute.AttributeClass, section.Asked));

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

    /// <summary>
    /// Methods are tested first because they have a containing type as well. They get the simple
    /// name of their class, as in "Menu.Open", while nested types build up recursively to
    /// "Late.Shelf+Box+Diary".
    /// </summary>
    private static string NameOf(ISymbol symbol) =>
        symbol is IMethodSymbol ? $"{symbol.ContainingType.Name}.{symbol.Name}"
        : symbol.ContainingType is { } outer ? $"{NameOf(outer)}+{symbol.Name}"
        : symbol.ToDisplayString();

    private static string EntryOf(ISymbol symbol)
    {
        // The id goes into the proposed line alone, as in "30 = Diary".
        var id = symbol.GetAttributes().FirstOrDefault(attribute => attribute.AttributeClass?.Name == "IdAttribute");
        return id == null ? NameOf(symbol) : $"{id.ConstructorArguments[0].Value} = {NameOf(symbol)}";
    }

    private sealed record Section(string Heading, Location Place, INamedTypeSymbol Asked, HashSet<string> Listed);
}
