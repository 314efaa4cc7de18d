/*
 * Flags code that tests one of the compilation's own fields or properties against null when its
 * type is the engine's object class or derives from it. Initialize looks that class up once per
 * compilation and registers Check for the operations that can contain a null test. Check finds the
 * tested expression, strips conversions from it, and reports it if it is such a member. Actions
 * may run at the same time, so the methods are static and share nothing but the immutable rule.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Quarn.Generators;

/// <summary>
/// Reports null checks on fields and properties that hold an engine object: a destroyed one is not null, but unusable all the same. Locals are
/// exempt, since they hold fresh results, and so are the engine's own members, which never return a destroyed object.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullComparisonAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "QUARN001", "Null comparison of a kept engine object",
        "'{0}' may hold a destroyed object, which is not null: ask {0}.Exists(), or take {0}.OrNone()",
        "Engine", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            // Without the engine class in the compilation no member can have such a type, so no
            // action is registered.
            if (start.Compilation.GetTypeByMetadataName("Quarn.Engine.EngineObject") is not { } engineObject)
                return;
            start.RegisterOperationAction(operation => Check(operation, engineObject),
                OperationKind.Binary, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsPattern);
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol engineObject)
    {
        // Either side of == or != may be the null; the other one is then the tested expression. A
        // comparison of two members, as in a == b, yields null here and so no report.
        var compared = context.Operation switch
        {
            IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } binary =>
                IsNull(binary.RightOperand) ? binary.LeftOperand : IsNull(binary.LeftOperand) ? binary.RightOperand : null,
            IConditionalAccessOperation access => access.Operation,
            ICoalesceOperation coalesce => coalesce.Value,
            ICoalesceAssignmentOperation assignment => assignment.Target,
            IIsPatternOperation pattern => pattern.Value,
            _ => null,
        };
        // Comparing with null can wrap the operand in a conversion, for example to object, and the
        // member is visible only beneath it.
        while (compared is IConversionOperation conversion)
            compared = conversion.Operand;

        ISymbol? member = compared switch
        {
            IFieldReferenceOperation field => field.Field,
            IPropertyReferenceOperation property => property.Property,
            _ => null,
        };
        if (member != null
            && SymbolEqualityComparer.Default.Equals(member.ContainingAssembly, context.Compilation.Assembly)
            && IsOrDerives(compared!.Type, engineObject))
            context.ReportDiagnostic(Diagnostic.Create(Rule, compared.Syntax.GetLocation(), member.Name));
    }

    private static bool IsNull(IOperation operand) => operand.ConstantValue is { HasValue: true, Value: null };

    private static bool IsOrDerives(ITypeSymbol? type, INamedTypeSymbol engineObject)
    {
        // A type parameter is judged by its constraints, which may be type parameters themselves;
        // hence the recursion.
        if (type is ITypeParameterSymbol parameter)
            return parameter.ConstraintTypes.Any(constraint => IsOrDerives(constraint, engineObject));
        for (; type != null; type = type.BaseType)
        {
            if (SymbolEqualityComparer.Default.Equals(type, engineObject))
                return true;
        }
        return false;
    }
}
