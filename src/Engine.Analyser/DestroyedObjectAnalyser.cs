using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyser;

/// <summary>
/// Reports null checks that take a destroyed engine object for a living one. Only <c>==</c> and <c>!=</c> know of destruction;
/// <c>?.</c>, <c>??</c> and <c>is null</c> look at the reference alone.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedObjectAnalyser : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor s_rule = new(
        "ENGINE001", "Null check that does not see destroyed objects", "'{0}' may be destroyed, which '{1}' does not see: write {2}",
        "Correctness", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [s_rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.GetTypeByMetadataName("Engine.EngineObject") is { } engineObject)
            {
                start.RegisterOperationAction(operation => Check(operation, engineObject), OperationKind.ConditionalAccess,
                    OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsPattern);
            }
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol engineObject)
    {
        (IOperation? tested, string check, string instead) = context.Operation switch
        {
            IConditionalAccessOperation access => (access.Operation, "?.", "{0}.OrNull()?."),
            ICoalesceOperation coalesce => (coalesce.Value, "??", "{0}.OrNull() ??"),
            ICoalesceAssignmentOperation assignment => (assignment.Target, "??=", "{0} = {0}.OrNull() ??"),
            IIsPatternOperation { Pattern: IConstantPatternOperation pattern } test when IsNull(pattern) => (test.Value, "is null", "{0} == null"),
            IIsPatternOperation { Pattern: INegatedPatternOperation { Pattern: IConstantPatternOperation pattern } } test when IsNull(pattern) => (test.Value, "is not null", "{0} != null"),
            _ => ((IOperation?)null, "", ""),
        };
        if (tested is not null && IsEngineObject(tested.Type, engineObject) && !IsAliveOrNull(tested, engineObject))
        {
            string text = tested.Syntax.ToString();
            context.ReportDiagnostic(Diagnostic.Create(s_rule, context.Operation.Syntax.GetLocation(), text, check, instead.Replace("{0}", text)));
        }
    }

    private static bool IsNull(IConstantPatternOperation pattern) => pattern.Value.ConstantValue is { HasValue: true, Value: null };

    private static bool IsEngineObject(ITypeSymbol? type, INamedTypeSymbol engineObject)
    {
        if (type is ITypeParameterSymbol parameter)
        {
            return parameter.ConstraintTypes.Any(constraint => IsEngineObject(constraint, engineObject));
        }
        for (; type is not null; type = type.BaseType)
        {
            if (SymbolEqualityComparer.Default.Equals(type, engineObject))
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>The engine's own methods, such as OrNull and GetComponent, never answer with something destroyed, nor do marked properties; what lives has a living place.</summary>
    private static bool IsAliveOrNull(IOperation tested, INamedTypeSymbol engineObject)
    {
        while (tested is IConversionOperation or IConditionalAccessOperation)
        {
            tested = tested is IConversionOperation conversion ? conversion.Operand : ((IConditionalAccessOperation)tested).WhenNotNull;
        }
        return tested switch
        {
            IInvocationOperation call => IsEngine(call.TargetMethod),
            IPropertyReferenceOperation { Property.Name: "Transform" or "SceneObject" } property => IsEngine(property.Property),
            IPropertyReferenceOperation { Property: var property } => property.GetAttributes().Any(static mark => mark.AttributeClass?.Name == "AliveOrNullAttribute"),
            _ => false,
        };

        bool IsEngine(ISymbol symbol) => SymbolEqualityComparer.Default.Equals(symbol.ContainingAssembly, engineObject.ContainingAssembly);
    }
}
