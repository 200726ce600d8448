using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Knows how the player stood before a race on a server, and works out what the race has brought once the server has told it.</summary>
public sealed class RaceRewardFlow : ComponentSingleton<RaceRewardFlow>
{
    private Session? m_race;
    private PlayerProgress m_before;
    private ChestOrigin[] m_freeSlots = [];
    private RaceRewardPageParameters? m_reward;

    /// <summary>Comes when the server has told what the race has brought.</summary>
    public event Action? OnRewardReceived;

    /// <summary>A race has counted, and the server has not told yet what it brings.</summary>
    public bool IsWaiting => m_race is { CurrentRunData.LocalPlayerPositionData: not null } && m_reward is null;

    /// <summary>What the last race has brought; null when nobody needs to see it, or has seen it already.</summary>
    public RaceRewardPageParameters? Reward => m_reward;

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>Hands the reward to the page that shows it.</summary>
    public RaceRewardPageParameters? TakeReward()
    {
        RaceRewardPageParameters? reward = m_reward;
        if (reward is not null)
        {
            (m_race, m_reward) = (null, null);
        }
        return reward;
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
    }

    protected override void Start() => Player.RegisterInterestUpdates(PlayerStateManager.RaceResultUpdateTypes, OnRaceResultUpdate);

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void Event_OnEnterRunning()
    {
        m_reward = null;
        m_race = SessionManager.CurrentSession is { RaceType: RaceType.Online, RaceMode: not RaceMode.TimeTrial1P } race ? race : null;
        m_before = PlayerProgress.Of(Player);
        m_freeSlots = [.. ChestsManager.AllVictoryChestSlots.Where(slot => ChestsManager.GetChest(slot) is null)];
    }

    private void OnRaceResultUpdate(UpdateTypes type, PlayerStateUpdate update)
    {
        if (m_race is not { CurrentRunData: { LocalPlayerPositionData: { } result } run })
        {
            return;
        }
        bool hasWon = result is { Position: RunData.FirstPlace, DidFinish: true };
        m_reward = new RaceRewardPageParameters
        {
            Character = result.Character,
            Position = result.Position,
            Rings = run.RingCount,
            Before = m_before,
            After = PlayerProgress.Of(Player),
            VictoryChestSlot = hasWon ? Array.Find(m_freeSlots, slot => ChestsManager.GetChest(slot) is not null) : 0,
            IsRowFull = hasWon && m_freeSlots.Length == 0,
        };
        OnRewardReceived?.Invoke();
    }
}
