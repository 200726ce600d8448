namespace Server;

/// <summary>A file to which lines are added. Once it is full it becomes the previous one, and a new one begins.</summary>
internal sealed class LineFile(string path)
{
    private const long Largest = 5 * 1024 * 1024;

    private readonly Lock m_lock = new();

    /// <summary>Adds lines. Where that does not work they are lost: nobody plays worse for it.</summary>
    public void Add(IEnumerable<string> lines)
    {
        lock (m_lock)
        {
            try
            {
                if (new FileInfo(path) is { Exists: true, Length: >= Largest })
                {
                    File.Move(path, path + ".previous", overwrite: true);
                }
                File.AppendAllLines(path, lines);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"'{path}' cannot be written: {failure.Message}");
            }
        }
    }
}
