using System.Globalization;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Protocol.Generator;

namespace Protocol.Tests;

public class GeneratorTests
{
    [Theory]
    [InlineData("message A {\n  1  X  int32\n  1  Y  int32\n}", 4, "indexes must rise, and 1 follows 1")]
    [InlineData("message A {\n  1  X  Banana\n}", 3, "there is no type Banana")]
    [InlineData("message A {\n  1  X  int32<Banana>\n}", 3, "there is no type int32<Banana>")]
    [InlineData("message A {\n  1  X  string = 4\n}", 3, "only int32 and int64 have defaults")]
    [InlineData("message A {}\nmessage A {}", 3, "there is another message A")]
    [InlineData("enum E { One one }", 2, "One and one have the same value")]
    [InlineData("message A {\n  X  int32\n}", 3, "a field is written: index, name, type")]
    [InlineData("enum E {\n  One Two\n  Three one\n}", 4, "One and one have the same value")]
    [InlineData("enum E { Level{1..2 }", 2, "is not closed")]
    [InlineData("message A {\n  99999999999  X  int32\n}", 3, "too large")]
    [InlineData("message A {", 2, "the file ends before the closing brace")]
    public void A_mistake_in_a_schema_file_is_an_error_with_its_line(string text, int line, string message)
    {
        GeneratorDriverRunResult result = Generate("protocol P hash 1\n" + text);

        Diagnostic mistake = result.Diagnostics[0];
        Assert.Contains(message, mistake.GetMessage(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        Assert.Equal(("a.schema", line), (mistake.Location.GetLineSpan().Path, mistake.Location.GetLineSpan().StartLinePosition.Line + 1));
        Assert.Empty(result.GeneratedTrees);
    }

    [Fact]
    public void The_code_is_the_same_where_people_write_another_minus()
    {
        const string Schema = "protocol P hash -1\nmessage A id -2 {\n  1  X  int32 = -3\n}\nenum E { One=-4 }";
        (CultureInfo before, CultureInfo.CurrentCulture) = (CultureInfo.CurrentCulture, CultureInfo.GetCultureInfo("sv-SE"));
        try
        {
            string code = string.Concat(Generate(Schema).GeneratedTrees);
            Assert.All(["HASH = -1;", "ID = -2;", "X_DEFAULT = -3;", "One = -4,"], line => Assert.Contains(line, code, StringComparison.Ordinal));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    private static GeneratorDriverRunResult Generate(string schema) => CSharpGeneratorDriver.Create(new SchemaGenerator())
        .AddAdditionalTexts([new File("a.schema", schema)])
        .RunGenerators(CSharpCompilation.Create("test"), TestContext.Current.CancellationToken)
        .GetRunResult();

    private sealed class File(string path, string text) : AdditionalText
    {
        public override string Path => path;

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
