namespace ContentBuilder.Kinds;

/// <summary>Files that the game reads as they were written.</summary>
internal sealed class CopiedFiles(params string[] names) : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        foreach (string name in names)
        {
            ForgetDeleted(source, output, name);
            string path = Path.Combine(source, name);
            string[] files = File.Exists(path) ? [path] : FilesIn(path);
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

    /// <summary>What others make in the same folders they make anew, after this.</summary>
    private static void ForgetDeleted(string source, string output, string folder)
    {
        foreach (string built in FilesIn(Path.Combine(output, folder)).Where(built => !File.Exists(Path.Combine(source, Path.GetRelativePath(output, built)))))
        {
            File.Delete(built);
        }
    }

    private static string[] FilesIn(string folder) => Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];
}
