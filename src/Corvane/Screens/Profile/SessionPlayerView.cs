using System.Globalization;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>The card of somebody who races, or who waits in a lobby for the race.</summary>
public sealed class SessionPlayerView : Component
{
    private const int AllLoaded = 100;

    private readonly ViewPlayerProfile? m_playerProfileView;
    private readonly ViewCharacterDefinition? m_driverView;
    private SessionPlayer? m_sessionPlayer;
    private LobbyPlayer? m_lobbyPlayer;
    private bool m_isLocalPlayer;

    public Bindable<Sprite?> CharacterFace { get; } = new();

    public Bindable<Sprite?> CharacterBody { get; } = new();

    public Bindable<string> CharacterRole { get; } = new("");

    public Bindable<Colour> CharacterRoleColor { get; } = new(Colour.White);

    public Bindable<string> DisplayedName { get; } = new("");

    /// <summary>The driver's rank, as the garage counts it; empty for who waits in a lobby.</summary>
    public Bindable<string> DisplayedLevel { get; } = new("");

    public Bindable<bool> HasRank { get; } = new();

    public Bindable<string> DisplayedTrophies { get; } = new("");

    public Bindable<bool> IsRacingSolo { get; } = new();

    /// <summary>Whoever waits in a lobby is there; in a race that is so once its track is loaded.</summary>
    public bool Connected => m_sessionPlayer is { } player ? player.LoadProgress == AllLoaded : m_lobbyPlayer is not null;

    /// <summary>A person whose game still loads. Computer drivers tell of no loading, and nobody waits for one who has gone.</summary>
    public bool IsAwaited => m_sessionPlayer is { IsHuman: true, Online: true } && !Connected;

    public void UpdateSessionPlayer(SessionPlayer player, bool isLocal)
    {
        (m_sessionPlayer, m_lobbyPlayer, m_isLocalPlayer) = (player, null, isLocal);
        UpdatePlayer(player.CharacterId, player.CharacterRank + 1, player.Trophies);
        m_driverView.OrNull()?.Refresh(new ViewCharacterDefinitionParameters(player.CharacterId));
        m_playerProfileView.OrNull()?.Refresh(new ViewPlayerProfileParameters(player));
    }

    public void UpdateLobbyPlayer(LobbyPlayer player)
    {
        (m_sessionPlayer, m_lobbyPlayer) = (null, player);
        UpdatePlayer(player.Character, rank: 0, trophies: 0);
    }

    /// <summary>The cards of the loading screen outlive the race, and one racer would keep all of it, with its course.</summary>
    protected override void OnDisable() => m_sessionPlayer = null;

    private void UpdatePlayer(Characters driver, int rank, int trophies)
    {
        CharacterDefinition? character = CharacterDefinition.Get(driver);
        (CharacterFace.Value, CharacterBody.Value) = character is null ? (null, null) : (DriverPortraits.GetFace(driver), DriverPortraits.Get(driver));
        (CharacterRole.Value, CharacterRoleColor.Value) = (character?.ProfileTypeName ?? "", character?.ProfileDefinition?.ProfileMainColor ?? Colour.White);
        (DisplayedName.Value, DisplayedTrophies.Value) = (GetPlayerName(character), trophies.ToString("n0", CultureInfo.CurrentCulture));
        (HasRank.Value, DisplayedLevel.Value) = (rank > 0, rank > 0 ? rank.ToString(CultureInfo.CurrentCulture) : "");
        IsRacingSolo.Value = SessionManager.CurrentSession?.RaceMode == RaceMode.Solo4P;
    }

    /// <summary>Computer-driven team-mates go by their drivers; players without a name are rivals to others, but not to themselves.</summary>
    private string GetPlayerName(CharacterDefinition? character)
    {
        if (m_sessionPlayer is { IsAI: true, IsDominant: false })
        {
            return character?.Name ?? "";
        }
        string name = m_sessionPlayer?.Name ?? m_lobbyPlayer?.Name ?? "", you = StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);
        return !m_isLocalPlayer ? name
            : name.Length == 0 || name == you || name == StringTable.GetString("LABEL_TEAM_RIVAL") ? you
            : StringTable.GetString(Strings.LABEL_RACE_LOCAL_PLAYER_NAME, name);
    }
}
