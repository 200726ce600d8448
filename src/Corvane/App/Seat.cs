using Corvane.Backend.Player;
using Corvane.Platform;

namespace Corvane.App;

/// <summary>The player for whom the program was started. Nobody plays twice at the same time.</summary>
public sealed class Seat : IDisposable
{
    /// <summary>More games than this do not run at once: then something else keeps the folders from being opened.</summary>
    private const int MostPlayers = 100;

    /// <summary>A game that was just killed still has its player until the system has cleared it away. Only who would become somebody else waits for that.</summary>
    private static readonly TimeSpan s_longestEnd = TimeSpan.FromMilliseconds(400);

    private readonly PlayerFolder? m_player;
    private readonly string m_account;

    private Seat(PlayerFolder? player, string account) => (m_player, m_account) = (player, account);

    /// <summary>Whether anything can be kept of this player.</summary>
    public bool IsKept => m_player is not null;

    /// <summary>What the player should read: the id of a text, and the name in it; null for nothing.</summary>
    public (string Text, string Name)? Notice { get; private init; }

    /// <summary>
    /// Takes the player of a name, else the first one whom no other game has: the owner of the game's own folder, then further ones. Who is not there yet is made.
    /// </summary>
    /// <param name="own">The game's own folder.</param>
    /// <param name="name">As the program was told; null for anybody.</param>
    /// <param name="server">The address of a server elsewhere, which has players of its own; null for the one at home.</param>
    public static Seat Take(string own, string? name = null, Uri? server = null)
    {
        string first = server is null ? own : Path.Combine(ServerIn(own), "at", FolderOf(server)), others = Path.Combine(server is null ? ServerIn(own) : first, "players");
        try
        {
            bool isPossible = name is null || PlayerFolder.CanBeCalled(name);
            PlayerFolder? named = name is not null && isPossible ? PlayerFolder.Open(Path.Combine(others, name), s_longestEnd) : null;
            if ((named ?? TakeFree(first, others)) is not { } player)
            {
                throw new IOException("all folders are taken");
            }
            player.Name ??= named is null ? PlayerStateFile.NameIn(player.FolderPath) : name;
            return new Seat(player, player.AccountId) { Notice = name is null || named is not null ? null : (isPossible ? "BODY_PLAYER_IS_PLAYING" : "BODY_NAME_NOT_POSSIBLE", name) };
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"Nothing can be kept of this player: {failure.Message}");
            return new Seat(null, "") { Notice = ("BODY_PROGRESS_NOT_KEPT", "") };
        }
    }

    /// <summary>The address of a server as players type it, also without what browsers put before it; null for what is none.</summary>
    public static Uri? FindServer(string typed) =>
        Uri.TryCreate((typed.Contains("://", StringComparison.Ordinal) ? "" : "http://") + typed.TrimEnd('/') + "/", UriKind.Absolute, out Uri? address)
        && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps) && address.Host.Length > 0 ? address : null;

    /// <summary>Where the server of this machine keeps its players, in the game's own folder.</summary>
    public static string ServerIn(string own) => Path.Combine(own, "online");

    /// <summary>Lets the game play for this player from now on, as one whom servers know or as one who plays alone.</summary>
    public void Sit(bool isAlone)
    {
        if (m_player is not { } player)
        {
            Paths.Writable = Directory.CreateTempSubdirectory("Corvane").FullName;
            return;
        }
        Paths.Writable = player.FolderPath;
        if (isAlone)
        {
            QXDeviceAccount.PlayAlone(player.Name ?? "", Keep);
        }
        else
        {
            QXDeviceAccount.SignIn(new GameCenterLocalPlayer(m_account, player.Name ?? ""), Keep);
        }

        void Keep(string name)
        {
            try
            {
                player.Name = name;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                QXOutput.LogError($"The player's name cannot be kept: {failure.Message}");
            }
        }
    }

    public void Dispose() => m_player?.Dispose();

    private static PlayerFolder? TakeFree(string first, string others)
    {
        if (PlayerFolder.Open(first, s_longestEnd) is not { } player)
        {
            return Enumerable.Range(2, MostPlayers).Select(number => PlayerFolder.Open(Path.Combine(others, $"Player {number}"), PlayerFolder.UsualPatience)).FirstOrDefault(free => free is not null);
        }
        player.TakeAccountFrom(Path.Combine(others, "Player 1"));           // once nobody with a server had the game's own folder
        return player;
    }

    private static string FolderOf(Uri server) => server.IsDefaultPort ? server.IdnHost : $"{server.IdnHost} {server.Port}";
}
