using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>Knows how the player stood before a race on a server, and works out what the race has brought once the server has told it.</summary>
public sealed class RaceRewardFlow : ComponentSingleton<RaceRewardFlow>
{
    private RunData? m_run;
    private PlayerProgress m_before;

    /// <summary>The player is through, and the server has not told yet what that brings.</summary>
    public bool IsWaiting => m_run is { LocalPlayerPositionData: not null } && Reward is null;

    /// <summary>What the last race has brought; null when there was none, or the player has seen it already.</summary>
    public RaceRewardPageParameters? Reward { get; private set; }

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>Hands the reward to the page that shows it.</summary>
    public RaceRewardPageParameters? TakeReward()
    {
        RaceRewardPageParameters? reward = Reward;
        if (reward is not null)
        {
            (m_run, Reward) = (null, null);
        }
        return reward;
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest("OnEnterRunning", this);
        QXEventDispatch.RegisterInterest("OnRaceResultUpdateReceived", this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void Event_OnEnterRunning()
    {
        (m_run, Reward) = (null, null);
        if (SessionManager.CurrentSession is { RaceType: RaceType.Online, RaceMode: not RaceMode.TimeTrial1P, LocalPlayer: { } player } race)
        {
            (m_run, m_before) = (race.CurrentRunData, PlayerProgress.Of(Player, player.CharacterId));
        }
    }

    /// <summary>Somebody who left before the line has nothing to look at.</summary>
    private void Event_OnRaceResultUpdateReceived()
    {
        if (m_run is not { LocalPlayerPositionData: { } result } run)
        {
            return;
        }
        bool hasWon = result is { Position: RunData.FirstPlace, DidFinish: true };
        Reward = new RaceRewardPageParameters
        {
            Character = result.Character,
            Position = result.Position,
            Rings = run.RingsCollected,
            Before = m_before,
            After = PlayerProgress.Of(Player, result.Character),
            VictoryChestSlot = (hasWon || run.ForceShowVictoryChest) && ChestsManager.GetChest(run.EmptyChestSlot) is not null ? run.EmptyChestSlot : 0,
            IsRowFull = hasWon && run.EmptyChestSlot == 0,
        };
        QXEventDispatch.GenerateEvent("OnRaceRewardReceived");
    }
}
