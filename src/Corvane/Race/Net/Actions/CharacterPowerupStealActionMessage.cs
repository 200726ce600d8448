using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A racer steals what one of several others holds.</summary>
public sealed class CharacterPowerupStealActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.CharacterPowerupSteal, "PowerupSteal", playerIndex, canSend)
{
    /// <summary>The one it was taken from; -1 when nobody had anything.</summary>
    public int OpponentIndex { get; private set; } = -1;

    public Glimlet PowerupType { get; private set; }

    public int SpawnNumber { get; private set; }

    /// <summary>Names those it may be taken from, the best one first.</summary>
    public void Send(IEnumerable<int> characterIds)
    {
        if (Outgoing is not null)
        {
            Outgoing.IntParams = [.. characterIds];
            SendMessage(Now);
        }
    }

    public override void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        int[] candidates = action.IntParams ?? [];
        action.IntParams = null;
        foreach (int index in candidates)
        {
            if (RaceScene.Racers.GetCharacterFromSessionIndex(index) is { PowerupReadyToDeploy: true } victim)
            {
                action.IntParams = new int[Layout.ResultInt.ArgumentCount];
                action.IntParams[Layout.ResultInt.ArgTargetIndex] = index;
                action.IntParams[Layout.ResultInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(victim.Params.GetPowerupType());
                action.IntParams[Layout.ResultInt.ArgSpawnNumber] = victim.Params.GetPowerupSpawnCount();
                victim.ClearPowerup(instant: false, steal: false);
                return;
            }
        }
    }

    protected override void Read(PlayerAction action)
    {
        (OpponentIndex, PowerupType, SpawnNumber) = action.IntParams is { } ints
            ? (ints[Layout.ResultInt.ArgTargetIndex], PowerupOf(ints[Layout.ResultInt.ArgPowerup]), ChargesOf(ints[Layout.ResultInt.ArgSpawnNumber]))
            : (-1, 0, 0);
    }
}
