using Engine.Analyser;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Engine.Tests;

public class EventHandlerAnalyserTests
{
    private static readonly MetadataReference[] s_references =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(file => MetadataReference.CreateFromFile(file))];

    [Theory]
    [InlineData("Event_Hit(int racer, string weapon)", """GenerateEvent("Hit", (1, "mine"))""", "'Event_Hit' is not called when the event comes with ((int, string))")]
    [InlineData("Event_Hit(long racer)", """GenerateEvent("Hit", 1)""", "'Event_Hit' is not called when the event comes with (int)")]
    [InlineData("Event_Hit()", """GenerateEvent("Hit", 1)""", "'Event_Hit' is not called when the event comes with (int)")]
    [InlineData("Event_Hit(int racer)", """GenerateEvent("Hit", 1); void Again() => Quillon.QXEventDispatch.GenerateEvent("Hit", 1, 2)""", "'Event_Hit' is not called when the event comes with (int, int)")]
    [InlineData("Event_Hit(int racer, object weapon)", """GenerateEvent("Hit", 1, "mine")""", null)]
    [InlineData("Event_Hit(int racer)", """GenerateEvent("Missed")""", null)]
    [InlineData("Event_Hit(int racer)", """GenerateEvent("Hit", new object[] { 1 })""", null)]
    public async Task Handlers_that_do_not_fit_their_event_are_reported(string handler, string call, string? expected)
    {
        var code = CSharpSyntaxTree.ParseText($$"""
            class Tried
            {
                void {{handler}} { }
                void Run() => Quillon.QXEventDispatch.{{call}};
            }
            namespace Quillon
            {
                static class QXEventDispatch
                {
                    public static void GenerateEvent(string name) { }
                    public static void GenerateEvent<T>(string name, T one) { }
                    public static void GenerateEvent<T1, T2>(string name, T1 one, T2 two) { }
                    public static void GenerateEvent(string name, object[] all) { }
                }
            }
            """, cancellationToken: TestContext.Current.CancellationToken);
        var compilation = CSharpCompilation.Create("tried", [code], s_references, new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.DoesNotContain(compilation.GetDiagnostics(TestContext.Current.CancellationToken), found => found.Severity == DiagnosticSeverity.Error);

        IEnumerable<Diagnostic> found = await compilation.WithAnalyzers([new EventHandlerAnalyser()]).GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);

        Assert.Equal(expected is null ? [] : [expected], found.Select(diagnostic => diagnostic.GetMessage()));
    }
}
