using System.Reflection;
using Quillon.Collections;
using Quillon.Files;
using Quillon.Texts;

using Version = Quillon.Texts.Version;

namespace Quillon.Tests;

public sealed class TextTests
{
    public static TheoryData<string?, string> Texts => new()
    {
        { "HTMLParser".ToSnake(), "html_parser" },
        { "Hello  World".ToSnake(), "hello_world" },
        { "--Name--".ToSnake(), "name" },
        { "abc12xyz".ToSnake(), "abc_12_xyz" },
        { "abc12xyz".ToSnake(null, false, false), "abc12xyz" },
        { "!!!".ToSnake(), "" },
        { "HTMLParser".AddSpaces(), "HTML Parser" },
        { "Already Spaced".AddSpaces(), "Already Spaced" },
        { "T".Format0PlaceholderTime(-1, 30), "T-01:30" },
        { " 12.5 kg".MakeNumeric('.'), "12.5" },
        { "a-b c".MakeAlphanumeric(null), "abc" },
        { "abcdef".Truncate(3, "..."), "abc..." },
        { "a.b.c".TryRemoveLastSubstring(".", out string? cut) ? cut : "", "a.bc" },
        { "  x".TryInsertFirstText("-", out string? put) ? put : "", "  -x" },
        { "x  ".TryInsertLastText("!", out string? end) ? end : "", "x!  " },
        { new object?[] { 1, null, 3 }.Join(), "1,,3" },
        { typeof(Outer<int>.Inner).ConvertToCode(), "Quillon.Tests.TextTests.Outer<System.Int32>.Inner" },
        { typeof(List<string>[]).ConvertToCode(), "System.Collections.Generic.List<System.String>[]" },
        { FileUtilities.GetPathWithLocalFileUri("/data/x.json"), "file:///data/x.json" },
        { FileUtilities.GetPathWithLocalFileUri("C:/x"), "file:///C:/x" },
        { FileUtilities.SanitiseUnixPath("a//b/./c/../d"), "a/b/d" },
        { FileUtilities.SanitiseUnixPath("/a/b/.."), "/a/" },
        { FileUtilities.SanitiseUnixPath("s3://h/x/../y"), "s3://h/y" },
        { FileUtilities.SanitiseUnixPath("s3://x/../y"), "s3:///y" },
        { FileUtilities.SanitiseUnixPath("../a"), "../a" },
        { FileUtilities.SanitiseUnixPath("a/../../b"), "/b" },
        { new AndroidGradleDependency("alpha.beta:gamma:01.2").ToString(), "alpha.beta:gamma:1.2" },
        { new AndroidManifestMetadata("n", "0").FormatMetadataString("  "), "  <meta-data android:name=\"n\" android:value=\"0\" />" },
        { ResourceUtils.GetPathDifference("a/b/c/", "a/b/d/e"), "../d/e" },
        { ResourceUtils.GetPathDifference("a/b/", "a/b/c.txt"), "c.txt" },
        { ResourceUtils.GetPathDifference("A/B", "a/b"), "" },
        { UrlUtils.GetEscaped("https://Host/a b+c?d+e"), "https://host/a%20b%2Bc?d+e" },
        { UrlUtils.GetEscaped("https://host/a+b"), "https://host/a+b" },
        { UrlUtils.GetEscaped("a b"), "a b" },
        { UrlUtils.GetEscaped("/a b"), "/a b" },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void TextsAreRewritten(string? actual, string expected) => Assert.Equal(expected, actual);

    [Theory]
    [InlineData("1.0", "1", 0)]
    [InlineData("1.2", "1.10", -1)]
    [InlineData("2", "1.99", 1)]
    public void VersionsCompareNumberByNumber(string left, string right, int order)
    {
        Assert.Equal(order, new Version(left).CompareTo(new Version(right)));
        Assert.Equal(order == 0, new Version(left).GetHashCode() == new Version(right).GetHashCode());
        Assert.Equal(order >= 0, VersionChecker.IsVersionUpToDate(left, right, out _));
    }

    [Fact]
    public void WhatIsNoVersionIsRefused()
    {
        Assert.All(["", "1..2", "1.-2", "1.2 ", "v1", "4294967296"], text => Assert.False(Version.IsVersionStringValid(text)));
        Assert.Equal("1.2", new Version("01.2").ToString());
        Assert.True(new Version("1.3").SubversionOf(new Version("1.4"), 2));
        Assert.False(new Version("1.3").SubversionOf(new Version("1.2"), 2));
        Assert.False(VersionChecker.IsVersionUpToDate("1.2.3", "1.10", out VersionChecker.VersionComponent part));
        Assert.Equal(VersionChecker.VersionComponent.Minor, part);
    }

    [Fact]
    public void FilesAreRewrittenLineByLine()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        string one = Path.Combine(folder.FullName, "one"), two = Path.Combine(folder.FullName, "two");
        FileUtilities.WriteAllLinesWithoutFinalNewLine(one, ["a", "b"]);
        FileUtilities.WriteAllLinesWithoutFinalNewLine(two, []);
        FileUtilities.ReadWriteLines(one, two, (first, second) =>
        {
            second.Add(first[1]);
            first.RemoveAt(1);
        });
        Assert.Equal(("a" + Environment.NewLine, "b" + Environment.NewLine), (File.ReadAllText(one), File.ReadAllText(two)));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void LinesBecomeKeysAndValues()
    {
        Dictionary<string, string?> entries = new KeyValueParser().Parse("a = 1\r\nb\n\nc=x=y");
        Assert.Equal([("a", "1"), ("b", null), ("c", "x=y")], entries.Select(entry => (entry.Key, entry.Value)));
        Assert.DoesNotContain("b", new KeyValueParser().TrimNullValues(true).Parse("a\nb").Keys);
    }

    [Fact]
    public void SequencesAreComparedToTheirGround()
    {
        object[] one = [1, new List<int> { 2, 3 }, "x"], same = [1, new[] { 2, 3 }, "x"];
        Assert.True(one.EqualsDeep(same));
        Assert.Equal(one.GetHashCodeDeep(), same.GetHashCodeDeep());
        Assert.False(new[] { 1, 2 }.EqualsDeep(new[] { 1, 2, 3 }));
        Assert.True("abc".ContainsAt(1, "bc"));
        Assert.False("abc".ContainsAt(1, "bcd"));
    }

    [Fact]
    public void MissingKeysHaveAValueToo()
    {
        var counts = new DictionaryWithDefault<string, int>();
        Assert.Equal((0, 0), (counts["none"], counts.Count));
        var lists = new DictionaryWithNew<string, List<int>>();
        Assert.Same(lists["new"], lists["new"]);
        Assert.Single(lists);
    }

    private static class Outer<T>
    {
        public sealed class Inner;
    }

    [Fact]
    public void TextsArePutTogetherInOnePlace()
    {
        // the shared text is for the thread that asks first, and other tests may have asked on another one
        typeof(OpString).GetField("s_singletonThread", BindingFlags.NonPublic | BindingFlags.Static)!.SetValue(null, null);
        OpString text = OpString.i + "  Lap " + -907 + ' ' + 0 + ' ' + 4294967295u + ' ' + true + "   ";
        Assert.Equal("lap -907 0 4294967295 true", text.Trim().ToLower());
        Assert.Equal("   ", (OpString.i + "   ").Trim());
        Assert.Same(text, OpString.i);
        OpString? other = null;
        var thread = new Thread(() => other = OpString.i + "x");
        thread.Start();
        thread.Join();
        Assert.Equal(("x", 0), (other!.ToString(), text.Length));
    }
}
