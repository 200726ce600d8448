namespace Corvane.Platform;

/// <summary>A player of this machine: a folder with the game's saves and the account's id, whose name is the player's. Each running game has one to itself.</summary>
public sealed class PlayerFolder : IDisposable
{
    private const string LockFile = "lock";
    private const string AccountFile = "account";

    /// <summary>More games than this do not run at once: then something else keeps the folders from being opened.</summary>
    private const int MostPlayers = 100;

    private readonly FileStream m_lock;

    private PlayerFolder(string path, FileStream open) => (FolderPath, m_lock) = (path, open);

    public string FolderPath { get; }

    public string Name => Path.GetFileName(FolderPath);

    /// <summary>By which servers know the player.</summary>
    public string AccountId { get; private init; } = "";

    /// <summary>Takes the player of a name, or the first one whom no other game has; null when there is none to be had. Who is not there yet is made.</summary>
    public static PlayerFolder? Open(string players, string? name = null)
    {
        if (name is not null)
        {
            return TryOpen(Path.Combine(players, Path.GetFileName(name)));
        }
        return Enumerable.Range(1, MostPlayers).Select(number => TryOpen(Path.Combine(players, $"Player {number}"))).FirstOrDefault(free => free is not null);
    }

    /// <summary>Lets other games have the player.</summary>
    public void Dispose() => m_lock.Dispose();

    private static PlayerFolder? TryOpen(string path)
    {
        Directory.CreateDirectory(path);
        FileStream open;
        try
        {
            open = new FileStream(Path.Combine(path, LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
        string account = Path.Combine(path, AccountFile);
        if (!File.Exists(account))
        {
            Quillon.Files.SafeFile.Replace(account, System.Text.Encoding.ASCII.GetBytes(Guid.NewGuid().ToString("N")));
        }
        return new PlayerFolder(path, open) { AccountId = File.ReadAllText(account) };
    }
}
