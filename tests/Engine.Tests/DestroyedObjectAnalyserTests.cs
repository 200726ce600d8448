using Engine.Analyser;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Engine.Tests;

public class DestroyedObjectAnalyserTests
{
    private static readonly MetadataReference[] s_references =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(file => MetadataReference.CreateFromFile(file))];

    [Theory]
    [InlineData("_ = part?.Name;", "'part' may be destroyed, which '?.' does not see: write part.OrNull()?.")]
    [InlineData("_ = part ?? other;", "'part' may be destroyed, which '??' does not see: write part.OrNull() ??")]
    [InlineData("part ??= other;", "'part' may be destroyed, which '??=' does not see: write part = part.OrNull() ??")]
    [InlineData("_ = part is null;", "'part' may be destroyed, which 'is null' does not see: write part == null")]
    [InlineData("_ = part is not null;", "'part' may be destroyed, which 'is not null' does not see: write part != null")]
    [InlineData("_ = Choose()?.Name;", "'Choose()' may be destroyed, which '?.' does not see: write Choose().OrNull()?.")]
    [InlineData("_ = part.OrNull()?.Name ?? text;", null)]
    [InlineData("_ = part.OrNull()?.Transform ?? other!.Transform;", null)]
    [InlineData("_ = other!.GetComponent<Component>()?.Name;", null)]
    [InlineData("_ = Marked?.Name;", null)]
    [InlineData("_ = part == null || text is null || text?.Length is null;", null)]
    public async Task Null_checks_on_engine_objects_are_reported(string statement, string? expected)
    {
        var code = CSharpSyntaxTree.ParseText($$"""
            using Engine;
            class AliveOrNullAttribute : System.Attribute;
            class Tried
            {
                [AliveOrNull] Component? Marked => null;
                Component? Choose() => null;
                void Run(Component? part, Component? other, string? text) { {{statement}} }
            }
            """, cancellationToken: TestContext.Current.CancellationToken);
        var compilation = CSharpCompilation.Create("tried", [code], s_references, new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.DoesNotContain(compilation.GetDiagnostics(TestContext.Current.CancellationToken), found => found.Severity == DiagnosticSeverity.Error);

        IEnumerable<Diagnostic> found = await compilation.WithAnalyzers([new DestroyedObjectAnalyser()]).GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);

        Assert.Equal(expected is null ? [] : [expected], found.Select(diagnostic => diagnostic.GetMessage()));
    }
}
