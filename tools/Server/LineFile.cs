using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>A file to which lines are added. Once it is full it becomes the previous one, and a new one begins.</summary>
/// <param name="path">Where it is.</param>
/// <param name="isEachOnce">A line that is in one of the two files is not added again.</param>
internal sealed class LineFile(string path, bool isEachOnce = false)
{
    private const long Largest = 5 * 1024 * 1024;

    private readonly Lock m_lock = new();

    /// <summary>What is left of the known lines once they are hashed; null until they were read.</summary>
    private HashSet<ulong>? m_known;

    private string Previous => path + ".previous";

    private string[] Files => Array.FindAll([Previous, path], File.Exists);

    /// <summary>Adds lines. Where that does not work they are lost: nobody plays worse for it.</summary>
    public void Add(IEnumerable<string> lines)
    {
        lock (m_lock)
        {
            try
            {
                if (new FileInfo(path) is { Exists: true, Length: >= Largest })
                {
                    File.Move(path, Previous, overwrite: true);
                }
                File.AppendAllLines(path, isEachOnce ? TakeNew([.. lines]) : lines);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"'{path}' cannot be written: {failure.Message}");
            }
        }
    }

    /// <summary>The lines in which one of these words stands.</summary>
    public string[] Find(IReadOnlyCollection<string> words)
    {
        lock (m_lock)
        {
            return [.. Files.SelectMany(File.ReadLines).Where(line => words.Any(line.Contains))];
        }
    }

    /// <summary>Deletes these lines for good. Where the others cannot be written anew, all go: nobody plays worse for that, either.</summary>
    /// <exception cref="IOException">Nothing can be deleted.</exception>
    public void Remove(IReadOnlyCollection<string> words)
    {
        lock (m_lock)
        {
            foreach (string file in Files)
            {
                string[] lines = File.ReadAllLines(file), others = Array.FindAll(lines, line => !words.Any(line.Contains));
                if (others.Length < lines.Length)
                {
                    Replace(file, others);
                }
            }
        }
    }

    private static void Replace(string file, string[] lines)
    {
        string next = file + ".next";
        try
        {
            File.WriteAllLines(next, lines);
            File.Move(next, file, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            File.Delete(next);
            File.Delete(file);
        }
    }

    private string[] TakeNew(string[] lines)
    {
        m_known ??= [.. Files.SelectMany(File.ReadLines).Select(Hash)];
        return Array.FindAll(lines, line => m_known.Add(Hash(line)));
    }

    private static ulong Hash(string line) => BitConverter.ToUInt64(SHA256.HashData(Encoding.UTF8.GetBytes(line)));
}
