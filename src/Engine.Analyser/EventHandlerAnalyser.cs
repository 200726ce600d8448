using System.Collections.Concurrent;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyser;

/// <summary>
/// Reports handlers of named events that take other arguments than the event brings: such a handler is skipped, and nobody hears of it.
/// An event that is raised in two ways skips the handlers of the other way, so they must fit all of them.
/// Events that this program does not raise by a written name are left alone.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class EventHandlerAnalyser : DiagnosticAnalyzer
{
    private const string Prefix = "Event_";

    private static readonly DiagnosticDescriptor s_rule = new(
        "ENGINE002", "Handler that does not fit its event", "'{0}' is not called when the event comes with ({1})",
        "Correctness", DiagnosticSeverity.Warning, isEnabledByDefault: true, customTags: WellKnownDiagnosticTags.CompilationEnd);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [s_rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            if (start.Compilation.GetTypeByMetadataName("Quillon.QXEventDispatch") is not { } dispatch)
            {
                return;
            }
            var raised = new ConcurrentDictionary<string, ConcurrentBag<ImmutableArray<ITypeSymbol>>>();
            var handlers = new ConcurrentBag<IMethodSymbol>();
            start.RegisterOperationAction(operation => Collect((IInvocationOperation)operation.Operation, dispatch, raised), OperationKind.Invocation);
            start.RegisterSymbolAction(
                symbol =>
                {
                    if (symbol.Symbol.Name.StartsWith(Prefix, StringComparison.Ordinal))
                    {
                        handlers.Add((IMethodSymbol)symbol.Symbol);
                    }
                },
                SymbolKind.Method);
            start.RegisterCompilationEndAction(end =>
            {
                foreach (IMethodSymbol handler in handlers)
                {
                    if (!raised.TryGetValue(handler.Name.Substring(Prefix.Length), out ConcurrentBag<ImmutableArray<ITypeSymbol>> ways))
                    {
                        continue;
                    }
                    foreach (string missed in ways.Where(way => !Fits(handler, way, end.Compilation)).Select(Describe).Distinct())
                    {
                        end.ReportDiagnostic(Diagnostic.Create(s_rule, handler.Locations[0], handler.Name, missed));
                    }
                }
            });
        });
    }

    /// <summary>The arguments of an event are the type arguments of the call that raises it.</summary>
    private static void Collect(IInvocationOperation call, INamedTypeSymbol dispatch, ConcurrentDictionary<string, ConcurrentBag<ImmutableArray<ITypeSymbol>>> raised)
    {
        IMethodSymbol method = call.TargetMethod;
        if (method.Name == "GenerateEvent" && SymbolEqualityComparer.Default.Equals(method.ContainingType, dispatch)
            && call.Arguments.Length == method.TypeArguments.Length + 1 && call.Arguments[0].Value.ConstantValue is { HasValue: true, Value: string name })
        {
            raised.GetOrAdd(name, _ => []).Add(method.TypeArguments);
        }
    }

    private static string Describe(ImmutableArray<ITypeSymbol> arguments) => string.Join(", ", arguments.Select(type => type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)));

    private static bool Fits(IMethodSymbol handler, ImmutableArray<ITypeSymbol> arguments, Compilation compilation) =>
        handler.Parameters.Length == arguments.Length
        && handler.Parameters.Zip(arguments, (parameter, argument) => compilation.ClassifyCommonConversion(argument, parameter.Type)).All(conversion => conversion.IsImplicit && !conversion.IsNumeric && !conversion.IsUserDefined);
}
