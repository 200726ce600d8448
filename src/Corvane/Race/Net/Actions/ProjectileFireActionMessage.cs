using Corvane.Meta.Roster;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A racer fires a power-up; the server gives the projectile its number.</summary>
public sealed class ProjectileFireActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.PowerupProjectileFire, "ProjectileFire", playerIndex, canSend)
{
    public Glimlet PowerupType { get; private set; }

    public int SpawnCount { get; private set; }

    public int Level { get; private set; }

    /// <summary>The racer it is aimed at; -1 for none.</summary>
    public int TargetIndex { get; private set; }

    public int NetworkID { get; private set; }

    public bool IsDebug { get; private set; }

    /// <summary>Fires at a moment of the race clock, so that all devices see it charge alike.</summary>
    public void Send(Glimlet powerupType, int spawnCount, int level, int targetIndex, long timeoutTime, bool isDebug, bool isForced)
    {
        if (Outgoing is { IntParams: { } ints, BoolParams: { } bools })
        {
            ints[Layout.SendInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(powerupType);
            ints[Layout.SendInt.ArgSpawnNumber] = spawnCount;
            ints[Layout.SendInt.ArgLevel] = level;
            ints[Layout.SendInt.ArgTargetIndex] = targetIndex;
            bools[Layout.SendBool.ArgIsDebug] = isDebug;
            bools[Layout.SendBool.ArgIsForced] = isForced;
            SendMessage(timeoutTime);
        }
    }

    public override void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        base.HandleLocalAction(action, server);
        action.IntParams![Layout.ResultInt.ArgNetworkID] = server.TakeNetworkIDs(1);
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, Data.Racing.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        PowerupType = PowerupOf(ints[places.ArgPowerup]);
        (SpawnCount, Level) = (ChargesOf(ints[places.ArgSpawnNumber]), ints[places.ArgLevel]);
        (TargetIndex, NetworkID) = (ints[places.ArgTargetIndex], ints[places.ArgNetworkID]);
        IsDebug = action.BoolParams is { } bools && bools[Layout.ResultBool.ArgIsDebug];
    }
}
