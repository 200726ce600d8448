namespace ContentBuilder.Kinds;

/// <summary>Files that the game reads as they were written.</summary>
internal sealed class CopiedFiles(params string[] names) : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        foreach (string name in names)
        {
            string path = Path.Combine(source, name);
            string[] files = File.Exists(path) ? [path] : Directory.Exists(path) ? Directory.GetFiles(path, "*", SearchOption.AllDirectories) : [];
            foreach (string file in files.Where(file => Path.GetExtension(file) != ".md"))
            {
                string target = Path.Combine(output, Path.GetRelativePath(source, file));
                if (File.GetLastWriteTimeUtc(file) > File.GetLastWriteTimeUtc(target))
                {
                    Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                    File.Copy(file, target, overwrite: true);
                }
            }
        }
        return [];
    }
}
