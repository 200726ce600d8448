using System.Diagnostics;
using System.Text;

namespace Corvane.Platform;

/// <summary>A player of this machine: a folder with the game's saves, the account's id and the player's name. Each running game has one to itself.</summary>
public sealed class PlayerFolder : IDisposable
{
    private const string LockFile = "lock", AccountFile = "account", NameFile = "name";

    private const int LongestName = 60;

    private static readonly TimeSpan s_pauseBetweenAttempts = TimeSpan.FromMilliseconds(10);

    private readonly FileStream m_lock;

    private PlayerFolder(string path, FileStream open) => (FolderPath, m_lock) = (path, open);

    public string FolderPath { get; }

    /// <summary>By which servers know the player; it is made when it is first asked for.</summary>
    public string AccountId
    {
        get
        {
            if (Read(AccountFile) is { } known)
            {
                return known;
            }
            Write(AccountFile, Guid.NewGuid().ToString("N"));
            return Read(AccountFile)!;
        }
    }

    /// <summary>What the player is called; null before anybody has said so.</summary>
    public string? Name
    {
        get => Read(NameFile);
        set
        {
            if (value is not null)
            {
                Write(NameFile, value);
            }
        }
    }

    /// <summary>Whether a folder can be called so, on whatever system.</summary>
    public static bool CanBeCalled(string name) =>
        name.Length is > 0 and <= LongestName && name.All(letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_') && name.Trim() == name;

    /// <summary>The server looks at a lock for a moment to see who still plays.</summary>
    public static TimeSpan UsualPatience => 2 * s_pauseBetweenAttempts;

    /// <summary>Takes a folder, which is made if it is not there; null when another game has it.</summary>
    /// <param name="path">Where it is.</param>
    /// <param name="patience">How long somebody else may still have it.</param>
    /// <exception cref="IOException">Nothing can be written there.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public static PlayerFolder? Open(string path, TimeSpan patience)
    {
        Directory.CreateDirectory(path);
        for (long began = Stopwatch.GetTimestamp(); ;)
        {
            try
            {
                return new PlayerFolder(path, new FileStream(Path.Combine(path, LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException) when (IsHeld(path))
            {
                if (Stopwatch.GetElapsedTime(began) >= patience)
                {
                    return null;
                }
                Thread.Sleep(s_pauseBetweenAttempts);
            }
        }
    }

    /// <summary>Takes over the account of another folder, unless there is one here already. The other one begins anew.</summary>
    public void TakeAccountFrom(string path)
    {
        string other = Path.Combine(path, AccountFile);
        if (!File.Exists(Path.Combine(FolderPath, AccountFile)) && File.Exists(other))
        {
            File.Move(other, Path.Combine(FolderPath, AccountFile));
        }
    }

    /// <summary>Lets other games have the player.</summary>
    public void Dispose() => m_lock.Dispose();

    /// <summary>Whether the lock is there and only somebody else's.</summary>
    private static bool IsHeld(string path) => File.Exists(Path.Combine(path, LockFile));

    private string? Read(string file)
    {
        string path = Path.Combine(FolderPath, file);
        return File.Exists(path) && File.ReadAllText(path).Trim() is { Length: > 0 } text ? text : null;
    }

    private void Write(string file, string text) => SafeFile.Replace(Path.Combine(FolderPath, file), Encoding.UTF8.GetBytes(text));
}
