using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>The player's state as this device keeps it, for games without a server. Until it is opened nothing is kept, and every player is a new one.</summary>
public static class PlayerStateFile
{
    private const string FileName = "default_player_state.bytes";

    private static bool s_isOpen;

    private static string FilePath => Path.Combine(Paths.Writable, FileName);

    private static string DamagedFilePath => FilePath + ".damaged";

    /// <summary>Keeps the state from now on.</summary>
    public static void Open() => s_isOpen = true;

    public static void Close() => s_isOpen = false;

    /// <summary>Writes the state. Where that fails, the one before it stays.</summary>
    public static void Save(LocalPlayerState state)
    {
        if (!s_isOpen)
        {
            return;
        }
        try
        {
            SafeFile.Replace(FilePath, state.ToRecord().encode());
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The player's state cannot be kept: {failure.Message}");
        }
    }

    /// <summary>The state that was kept, or null. One that makes no sense is set aside; one that something else holds stays, and nothing is kept in its place.</summary>
    public static Record? Load()
    {
        try
        {
            return s_isOpen && File.Exists(FilePath) ? Read() : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or IndexOutOfRangeException or InvalidDataException)
        {
            QXOutput.LogError($"The player's state cannot be read: {failure.Message}");
            if (failure is not IOException)
            {
                SetAside();
            }
            return null;
        }
    }

    /// <summary>The name in a state that some folder holds; null for none.</summary>
    public static string? NameIn(string folder)
    {
        try
        {
            string path = Path.Combine(folder, FileName);
            return File.Exists(path) && Record.decode(File.ReadAllBytes(path)).PlayerName is { Length: > 0 } name ? name : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    /// <summary>Forgets the player, also what could not be read.</summary>
    public static void Delete()
    {
        if (!s_isOpen)
        {
            return;
        }
        try
        {
            File.Delete(FilePath);
            File.Delete(DamagedFilePath);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The player's state cannot be deleted: {failure.Message}");
        }
    }

    /// <summary>Any bytes may pass for a state, but nobody plays without a team.</summary>
    private static Record Read() =>
        Record.decode(SafeFile.Read(FilePath)) is { CharacterLoadouts.Length: > 0 } state ? state : throw new InvalidDataException("it names no drivers");

    private static void SetAside()
    {
        try
        {
            File.Move(FilePath, DamagedFilePath, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"It cannot be set aside either: {failure.Message}");
        }
    }
}
