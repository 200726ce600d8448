using Corvane.Backend;
using Corvane.Backend.Player;
using StateServerApi;
using PlayerState = Corvane.Backend.Player.PlayerState;

namespace Corvane.Screens.Lobby;

/// <summary>The one place where pages find the room that the player is in, and what the others there drive with.</summary>
public sealed class PrivateRaceCache
{
    /// <summary>Seconds after which states that never came are asked for again.</summary>
    private const double SanityCheckIntervalSec = 20;

    private readonly Dictionary<long, PlayerState> m_playerStates = [];
    private double m_lastSanityCheckTimeSec;

    /// <summary>Comes after each answer, and with null when the room is left.</summary>
    public event Action<PrivateLobby?>? OnLobbyUpdated;

    /// <summary>Comes when the others' states are there or have changed.</summary>
    public event Action? OnLobbyDetailsUpdated;

    public PrivateLobby? Lobby { get; private set; }

    public static long LocalPlayerId => AccountManager.AccountId;

    /// <summary>The local player in the room, or null.</summary>
    public PrivateLobbyPlayerSetup? LocalPlayer => Lobby?.GetPlayer(LocalPlayerId);

    /// <summary>What a player owns; null for computers, and as long as the server has not told it.</summary>
    public PlayerState? GetPlayerState(long id) => id == LocalPlayerId ? PlayerStateManager.Instance!.LocalPlayerState : m_playerStates.GetValueOrDefault(id);

    /// <summary>Takes an answer over, and returns whose states are to be asked for.</summary>
    public long[] UpdateLobby(PrivateLobbyResult result)
    {
        Lobby ??= new PrivateLobby(result.LobbyCode!);
        long[] missing = [.. Lobby.Update(result).Where(id => id != LocalPlayerId && id > 0)];
        foreach (long gone in m_playerStates.Keys.Where(id => Lobby.GetPlayer(id) is null).ToArray())
        {
            m_playerStates.Remove(gone);
        }
        if (Time.UnscaledNow - m_lastSanityCheckTimeSec >= SanityCheckIntervalSec)
        {
            m_lastSanityCheckTimeSec = Time.UnscaledNow;
            missing = [.. Lobby.Players.Select(player => player.PlayerId).Where(id => id > 0 && GetPlayerState(id) is null)];
        }
        OnLobbyUpdated?.Invoke(Lobby);
        return missing;
    }

    public void UpdateLobbyDetails(PrivateLobbyDetails details)
    {
        foreach (StateServerApi.PlayerState told in (details.PlayerStates ?? []).OfType<StateServerApi.PlayerState>())
        {
            m_playerStates[told.AccountId] = new PlayerState(told);
        }
        OnLobbyDetailsUpdated?.Invoke();
    }

    /// <summary>The player is in no room any more.</summary>
    public void FreeCache()
    {
        Lobby = null;
        m_playerStates.Clear();
        m_lastSanityCheckTimeSec = 0;
        OnLobbyUpdated?.Invoke(null);
    }
}
