using System.Diagnostics;

namespace Corvane.Tests;

/// <summary>Spoils a good course in one way at a time; the content builder must say what is wrong and where.</summary>
public class CourseCheckTests
{
    private static readonly (string Good, string Spoilt, string Message)[] s_mistakes =
    [
        ("lanes=\"1-5\"", "lanes=\"1-5\"", ""),
        ("at=\"organ-62\"", "at=\"oragn-62\"", "there is no place 'oragn-62'"),
        ("<Boxes at=\"slip+80\" lanes=\"1-5\"/>", "<Stretch from=\"slip+50\" to=\"slip+110\" lanes=\"2-4\"/><Boxes at=\"slip+80\" lanes=\"1-5\"/>", "Boxes at slip+80: there are only lanes 2 to 4"),
        ("<Boxes at=\"slip+80\"", "<Boxs at=\"slip+80\"", "there is no element Boxs"),
        ("at=\"230 400\" radius=\"78\"", "at=\"230 400\" radius=\"278\"", "point dune: its bend begins"),
        ("radius=\"74\"", "radius=\"34\"", "degrees/s on the best line, at most 45"),
        ("at=\"organ+112\" height=\"9\"", "at=\"organ+112\" height=\"32\"", "gradient"),
        ("<Obstacles at=\"wreck-95\" lanes=\"2\"", "<Obstacles at=\"wreck-95\" lanes=\"1-4\"", "leaves too little room"),
        ("<Pads at=\"stand+72\" lanes=\"4\"/>", "<Pads at=\"wreck-75\" lanes=\"2\"/>", "hidden behind the obstacle 20 m before it"),
        ("place=\"-65 400\"", "place=\"3 150\"", "a sailmill stands on the road at start+150"),
        ("<Via place=\"-90 -60\"/><Via place=\"-150 -35\"/><Via place=\"-185 -110\"/>", "<Via place=\"-140 -175\"/>", "such a way leads through 3 places or more"),
    ];

    [Fact]
    public void The_content_builder_tells_what_is_wrong_with_a_course()
    {
        string sound = File.ReadAllText(Path.Combine(Paths.Shipped, "tracks", "dunmere.xml")), folder = Directory.CreateTempSubdirectory().FullName;
        for (int i = 0; i < s_mistakes.Length; i++)
        {
            Assert.Contains(s_mistakes[i].Good, sound);
            File.WriteAllText(Path.Combine(folder, $"{i:00}.xml"), sound.Replace(s_mistakes[i].Good, s_mistakes[i].Spoilt, StringComparison.Ordinal));
        }
        string[] reports = Report(folder);
        Directory.Delete(folder, recursive: true);
        Assert.DoesNotContain("!", reports[0]);
        for (int i = 1; i < s_mistakes.Length; i++)
        {
            Assert.Contains(s_mistakes[i].Message, reports[i]);
        }
    }

    private static string[] Report(string folder)
    {
        string builder = Path.Combine(Paths.Shipped, "..", "bin", "ContentBuilder", "debug", "ContentBuilder.dll");
        using var process = Process.Start(new ProcessStartInfo("dotnet", [builder, "courses", folder]) { RedirectStandardOutput = true })!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return [.. Enumerable.Range(0, s_mistakes.Length).Select(i => output.Split($"{i:00}\n")[1].Split($"\n{i + 1:00}\n")[0])];
    }
}
