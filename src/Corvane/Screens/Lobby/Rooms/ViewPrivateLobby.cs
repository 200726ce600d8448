using System.Collections;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>The room at a glance: its code, who is there, and how soon the race begins. It costs nothing while it is not seen.</summary>
public sealed class ViewPrivateLobby : Component
{
    /// <summary>Seconds after which it is asked again what the others drive with.</summary>
    private const float DetailsIntervalSec = 1;

    private readonly Text[] m_codeDigits = [];
    private readonly EngineEvent m_onCopied = new();

    /// <summary>A wide row for each team, and a column for each who races alone.</summary>
    private readonly ViewPrivateLobbyPlayer[] m_teams = [];
    private readonly ViewPrivateLobbyPlayer[] m_racers = [];
    private PrivateRaceManager m_manager = null!;

    public Bindable<bool> IsSolo { get; } = new();

    public Bindable<string> ReadyCount { get; } = new("");

    public Bindable<bool> CountdownActive { get; } = new();

    public Bindable<int> Countdown { get; } = new();

    /// <summary>Nothing can be changed any more once the countdown runs.</summary>
    public Bindable<bool> CanInteract { get; } = new();

    /// <summary>Copies the code, with a word to the friend who gets it.</summary>
    public void Action_ShareLobbyCode()
    {
        if (m_manager.Cache.Lobby is not { } lobby)
        {
            return;
        }
        bool isHost = m_manager.Cache.LocalPlayer?.Role == PrivateLobbyRole.Host;
        string code = lobby.Code.ToUpperInvariant();
        QXNativeShare share = ProcessManager.GetSystem<QXNativeShare>()!;
        share.SetSubject(StringTable.GetString(Strings.BODY_FRIENDLY_RACE_CODE_SHARE, code));
        share.SetText(StringTable.GetString(isHost ? Strings.BODY_FRIENDLY_RACE_CODE_SHARE_HOST : Strings.BODY_FRIENDLY_RACE_CODE_SHARE, code));
        share.Share(clearData: true);
        m_onCopied.Invoke();
    }

    protected override void OnEnable()
    {
        m_manager = ProcessManager.GetSystem<PrivateRaceManager>()!;
        m_manager.Cache.OnLobbyUpdated += Show;
        m_manager.Cache.OnLobbyDetailsUpdated += ShowTeams;
        m_manager.Agent.OnCountdownChanged += ShowCountdown;
        Show(m_manager.Cache.Lobby);
        StartRoutine(ListenForLoadoutChanges());
    }

    protected override void OnDisable()
    {
        m_manager.Cache.OnLobbyUpdated -= Show;
        m_manager.Cache.OnLobbyDetailsUpdated -= ShowTeams;
        m_manager.Agent.OnCountdownChanged -= ShowCountdown;
    }

    /// <summary>Also while seconds are counted: somebody may have changed his team just before.</summary>
    private IEnumerator ListenForLoadoutChanges()
    {
        while (true)
        {
            yield return new WaitForRealSeconds(DetailsIntervalSec);
            long[] others = [.. m_manager.Cache.Lobby?.Players.Select(player => player.PlayerId).Where(id => id > 0 && id != PrivateRaceCache.LocalPlayerId) ?? []];
            if (others.Length > 0 && m_manager.RequestInProcessCount == 0)
            {
                m_manager.FetchPlayerDetails(others);
            }
        }
    }

    private void Show(PrivateLobby? lobby)
    {
        if (lobby is null)
        {
            return;
        }
        IsSolo.Value = lobby.Race.Mode == RaceMode.Solo4P;
        RoomCode.Show(m_codeDigits, lobby.Code);
        ShowCountdown();
        ShowTeams();
    }

    private void ShowCountdown()
    {
        PrivateRaceAgent agent = m_manager.Agent;
        (CountdownActive.Value, Countdown.Value) = (agent.Countdown > 0, agent.Countdown);
        CanInteract.Value = agent.Countdown < 0 && m_manager.Cache.Lobby?.Status == PrivateLobbyStatus.Open;
        if (m_manager.Cache.Lobby is { } lobby)
        {
            ReadyCount.Value = lobby.RaceStartingOrActive || agent.Countdown == 0 ? StringTable.GetString("LABEL_LOADING_WITH_DOTS") : StringTable.GetString("LABEL_ROOM_READY_COUNT", lobby.Players.Count(player => player.Status == PrivateLobbyPlayerStatus.Ready), lobby.Players.Count);
            ShowSeats(lobby);
        }
    }

    private void ShowSeats(PrivateLobby lobby)
    {
        ViewPrivateLobbyPlayer[] seats = IsSolo ? m_racers : m_teams;
        bool isHost = m_manager.Cache.LocalPlayer?.Role == PrivateLobbyRole.Host;
        for (int i = 0; i < seats.Length; i++)
        {
            PrivateLobbyPlayerSetup? player = lobby.Players.ElementAtOrDefault(i);
            seats[i].Refresh(player, player?.PlayerId == PrivateRaceCache.LocalPlayerId, CanInteract, isHost);
        }
    }

    private void ShowTeams()
    {
        ViewPrivateLobbyPlayer[] seats = IsSolo ? m_racers : m_teams;
        int equalLevel = m_manager.Cache.Lobby?.Race.Balance > 0 ? RaceBalanceDefinition.GetEqualLevel(RaceType.Private) : 0;
        foreach ((ViewPrivateLobbyPlayer seat, PrivateLobbyPlayerSetup player) in seats.Zip(m_manager.Cache.Lobby?.Players ?? []))
        {
            seat.ShowTeam(player, m_manager.Cache.GetPlayerState(player.PlayerId), IsSolo, equalLevel);
        }
    }
}
