using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Corvane.Platform;

/// <summary>Copies of the save under names, in a folder that other machines of the player see, too. Each machine has one copy of a name.</summary>
/// <param name="folder">The player's own choice. While it is not there, nothing is kept and nothing found.</param>
/// <param name="deviceName">What this machine is called.</param>
public sealed class GameCenterSaveGame(string folder, string deviceName) : ISystem
{
    private readonly string m_folder = Path.Combine(folder, "corvane-saves");

    public bool IsAvailable => Directory.Exists(folder);

    /// <summary>All copies, the newest first.</summary>
    public IReadOnlyList<SavedGame> FetchSavedGames() => [.. ReadAll().Select(copy => copy.Game).OrderByDescending(game => game.ModificationDate)];

    /// <summary>The copies of a name that several machines have kept, the newest first: only the player knows which one counts. Nothing where there is one.</summary>
    public IReadOnlyList<SavedGame> GetConflictingSavedGames(string name) => FetchSavedGames().Where(game => game.Name == name).ToArray() is { Length: > 1 } several ? several : [];

    /// <summary>Keeps a text in place of what this machine has kept under the name; null when it cannot be written.</summary>
    public SavedGame? SaveGameData(string name, string data)
    {
        var game = new SavedGame(name, deviceName, DateTime.UtcNow);
        try
        {
            if (IsAvailable)                                                // a disk that is not there now gets no folder in its place
            {
                SafeFile.Replace(PathOf(game), JsonSerializer.SerializeToUtf8Bytes(new Copy(game, data)));
                return game;
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogWarning($"The save could not be kept in '{folder}': {failure.Message}");
        }
        return null;
    }

    /// <summary>The text of a copy; null when it has gone or is damaged.</summary>
    public string? LoadGameData(SavedGame game) => Read(PathOf(game))?.Data;

    /// <summary>Deletes the copies of a name, whichever machine has kept them.</summary>
    public bool DeleteSavedGame(string name) => Delete(FetchSavedGames().Where(game => game.Name == name));

    /// <summary>Keeps one text in place of several copies, which go only when it is safe.</summary>
    public SavedGame? ResolveConflictingSavedGames(string data, IReadOnlyList<SavedGame> games)
    {
        SavedGame? kept = SaveGameData(games[0].Name, data);
        return kept is not null && Delete(games.Where(game => PathOf(game) != PathOf(kept))) ? kept : null;
    }

    /// <summary>Names may hold whatever no file can be called.</summary>
    private string PathOf(SavedGame game) => Path.Combine(m_folder, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{game.Name}\n{game.DeviceName}")))[..32] + ".json");

    private IEnumerable<Copy> ReadAll() => Directory.Exists(m_folder) ? Directory.EnumerateFiles(m_folder, "*.json").Select(Read).OfType<Copy>() : [];

    /// <summary>A file that is still on its way here, or damaged, counts as none.</summary>
    private static Copy? Read(string path)
    {
        try
        {
            return File.Exists(path) && JsonSerializer.Deserialize<Copy>(File.ReadAllBytes(path)) is { Game: { Name: not null, DeviceName: not null }, Data: not null } found ? found : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    private bool Delete(IEnumerable<SavedGame> games)
    {
        try
        {
            foreach (SavedGame game in games)
            {
                File.Delete(PathOf(game));
            }
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogWarning($"A copy of the save could not be deleted in '{folder}': {failure.Message}");
            return false;
        }
    }

    private sealed record Copy(SavedGame Game, string Data);
}
