namespace ContentBuilder.Kinds;

/// <summary>What the game says of the work of others: the authored text, and after it what the package of the drawing library tells of all that is inside it.</summary>
internal sealed class Licences : IContentKind
{
    private const string Name = "legal/licences.txt";

    /// <summary>A line of so many letters was broken only to fit a page.</summary>
    private const int FullLine = 55;

    public IEnumerable<string> Build(string source, string output)
    {
        using var notices = new StreamReader(typeof(Licences).Assembly.GetManifestResourceStream("notices.txt")!);
        // comment signs and rules of signs are for a reader of files
        IEnumerable<string> lines = notices.ReadToEnd().Split('\n').Where(line => !line.StartsWith("# END", StringComparison.Ordinal)).Select(line => line.Trim(' ', '\r', '#', '/', '*', '=', '-'));
        string last = "";
        using var all = new StreamWriter(Path.Combine(output, Name));
        all.Write(File.ReadAllText(Path.Combine(source, Name)).TrimEnd() + "\n\n");
        foreach (string line in lines.Where(line => line.Length > 0 || last.Length > 0))
        {
            all.Write((line.Length > 0 && last.Length >= FullLine ? " " : "\n") + line);
            last = line;
        }
        return [];
    }
}
