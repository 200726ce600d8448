using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>After a race of the room: who came when, and who wants another one.</summary>
public sealed class RoomResults : Component
{
    private readonly ViewRematch[] m_players = [];
    private readonly Selectable m_again = null!;
    private readonly Selectable m_notYet = null!;
    private PrivateRaceManager m_manager = null!;

    /// <summary>The player has said yes, and waits for the others.</summary>
    public Bindable<bool> WantsRematch { get; } = new();

    /// <summary>Who has said yes waits only so long for the others; nobody counts before the first yes.</summary>
    public Bindable<bool> IsCounting { get; } = new();

    public Bindable<int> SecondsLeft { get; } = new();

    /// <summary>Where keys begin.</summary>
    public Selectable FirstSelected => WantsRematch ? m_notYet : m_again;

    /// <summary>Says yes to another race, or takes it back.</summary>
    public void Action_ToggleRematch()
    {
        m_manager.Agent.WantsRematch = !WantsRematch;
        Show(m_manager.Cache.Lobby);
        RoutineUtils.OnNextFrame(() => GuiPageContent.SetSelectedSceneObject(FirstSelected, forceSelection: false));
    }

    protected override void OnEnable()
    {
        m_manager = ProcessManager.GetSystem<PrivateRaceManager>()!;
        m_manager.Cache.OnLobbyUpdated += Show;
        Show(m_manager.Cache.Lobby);
    }

    protected override void OnDisable() => m_manager.Cache.OnLobbyUpdated -= Show;

    protected override void Update()
    {
        long expires = m_manager.Cache.Lobby?.Rematch.ExpiryMs ?? 0;
        IsCounting.Value = expires != 0;
        SecondsLeft.Value = (int)Math.Clamp((expires - ServerTime.CurrentTimeMS + 999) / 1000, 0, 99);
    }

    private void Show(PrivateLobby? lobby)
    {
        if (lobby is null)
        {
            return;
        }
        WantsRematch.Value = m_manager.Agent.WantsRematch;
        LastRace? race = m_manager.Agent.Race;
        (PrivateLobbyPlayerSetup Player, PlayerPositionData? Result)[] order =
        [
            .. lobby.Players.Where(player => player.Role != PrivateLobbyRole.Bot)
                .Select(player => (player, race?.Run.PlayerPositions.FirstOrDefault(one => one.SessionPlayerData.AccountId == player.PlayerId && one.SessionPlayerData.IsDominant)))
                .OrderBy(one => one.Item2?.Position ?? int.MaxValue),
        ];
        for (int i = 0; i < m_players.Length; i++)
        {
            m_players[i].SceneObject.SetActive(i < order.Length);
            if (i < order.Length)
            {
                (PrivateLobbyPlayerSetup player, PlayerPositionData? result) = order[i];
                Characters driver = result?.SessionPlayerData.CharacterId ?? m_manager.Cache.GetPlayerState(player.PlayerId)?.SelectedCharacter ?? 0;
                bool isLocal = player.PlayerId == PrivateRaceCache.LocalPlayerId;
                m_players[i].Show(player, i, result, race?.StartTime ?? 0, driver, isLocal ? WantsRematch : lobby.WantsRematch(player.PlayerId), isOver: m_manager.Agent.IsRaceOver);
            }
        }
    }
}
