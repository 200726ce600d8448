using Corvane.Data;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The room that the player is in, as the server told it last. What an answer does not name stays as it was.</summary>
public sealed class PrivateLobby(string code)
{
    private readonly List<PrivateLobbyPlayerSetup> m_playerSetups = [];

    public string Code => code;

    public PrivateLobbyStatus Status { get; private set; }

    /// <summary>The race protocol that all in the room speak.</summary>
    public int ApiVersion { get; private set; }

    /// <summary>The race that is being driven; empty before the first one.</summary>
    public string RaceId { get; private set; } = "";

    public PrivateLobbyRaceSetup Race { get; } = new() { GameplayModifiers = [] };

    /// <summary>The host first, then as they came.</summary>
    public IReadOnlyList<PrivateLobbyPlayerSetup> Players => m_playerSetups;

    /// <summary>Who wants another race, and until when they wait for the others, in Unix milliseconds; 0 before the first yes.</summary>
    public PrivateLobbyRematchSetup Rematch { get; } = new() { PlayerIds = [] };

    public bool RaceStartingOrActive => Status is PrivateLobbyStatus.RaceStarting or PrivateLobbyStatus.RaceActive;

    public bool AllPlayersReadyOrRacing =>
        m_playerSetups.TrueForAll(player => player.Status is PrivateLobbyPlayerStatus.Ready or PrivateLobbyPlayerStatus.WaitingForPlayers or PrivateLobbyPlayerStatus.Racing);

    public PrivateLobbyPlayerSetup? GetPlayer(long id) => m_playerSetups.Find(player => player.PlayerId == id);

    public bool WantsRematch(long id) => Array.IndexOf(Rematch.PlayerIds!, id) >= 0;

    /// <summary>Takes an answer over, and returns the ids of players who are new.</summary>
    public long[] Update(PrivateLobbyResult result)
    {
        if (result.LobbySetup is { } lobby)
        {
            Status = lobby.Status != 0 ? lobby.Status : Status;
            ApiVersion = lobby.ApiVersion != 0 ? lobby.ApiVersion : ApiVersion;
            RaceId = lobby.RaceId is { Length: > 0 } race ? race : RaceId;
        }
        if (result.RaceSetup is { } told)
        {
            Race.Track = told.Track != 0 ? told.Track : Race.Track;
            Race.Laps = told.Laps != 0 ? told.Laps : Race.Laps;
            Race.Mode = told.Mode != 0 ? told.Mode : Race.Mode;
            Race.Balance = told.Balance != 0 ? told.Balance : Race.Balance;
            Race.GameplayModifiers = told.GameplayModifiers ?? Race.GameplayModifiers;
        }
        if (Status != PrivateLobbyStatus.RaceActive)
        {
            (Rematch.ExpiryMs, Rematch.PlayerIds) = (0, []);                // after the next race everybody is asked again
        }
        else if (result.RematchSetup is { } rematch)
        {
            Rematch.ExpiryMs = rematch.ExpiryMs != 0 ? rematch.ExpiryMs : Rematch.ExpiryMs;
            Rematch.PlayerIds = rematch.PlayerIds ?? Rematch.PlayerIds;
        }
        return result.PlayerSetups is { } players ? UpdatePlayers([.. players.OfType<PrivateLobbyPlayerSetup>()]) : [];
    }

    private long[] UpdatePlayers(PrivateLobbyPlayerSetup[] told)
    {
        long[] added = [.. told.Select(player => player.PlayerId).Where(id => GetPlayer(id) is null)];
        PrivateLobbyPlayerSetup[] merged = [.. told.Select(player => Merge(GetPlayer(player.PlayerId), player))];
        m_playerSetups.Clear();
        m_playerSetups.AddRange(merged);
        return added;
    }

    private static PrivateLobbyPlayerSetup Merge(PrivateLobbyPlayerSetup? known, PrivateLobbyPlayerSetup told) => new()
    {
        PlayerId = told.PlayerId,
        Role = told.Role != 0 ? told.Role : known?.Role ?? 0,
        Status = told.Status != 0 ? told.Status : known?.Status ?? 0,
        CharacterLoadout = told.CharacterLoadout != 0 ? told.CharacterLoadout : known?.CharacterLoadout ?? 0,
        GlimletLoadout = told.GlimletLoadout != 0 ? told.GlimletLoadout : known?.GlimletLoadout ?? 0,
        PlayerName = GlobalSettingsManager.Names.Clean(told.PlayerName) ?? known?.PlayerName,
    };
}
