using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>Where a weapon strews its obstacles, and in which of its patterns.</summary>
public sealed class PowerupPatternSyncActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.PowerupPatternSync, "WeaponPatternSync", playerIndex, canSend)
{
    public int WeaponNetworkID { get; private set; }

    /// <summary>The number from which those of the obstacles count.</summary>
    public int SpawnNetworkID { get; private set; }

    public int SpawnNumber { get; private set; }

    public int TrackPieceID { get; private set; }

    public float SplineDistance { get; private set; }

    public int RandomIndex { get; private set; }

    public void Send(int networkID, int trackPieceID, float splineDistance, int randomIndex, int spawnNumber)
    {
        if (Outgoing is { IntParams: { } ints, FloatParams: { } floats })
        {
            ints[Layout.SendInt.ArgNetworkID] = networkID;
            ints[Layout.SendInt.ArgTrackPieceId] = trackPieceID;
            ints[Layout.SendInt.ArgRandomIndex] = randomIndex;
            ints[Layout.SendInt.ArgSpawnNumber] = spawnNumber;
            floats[Layout.SendFloat.ArgSplineDistance] = splineDistance;
            SendMessage(Now);
        }
    }

    public override void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        base.HandleLocalAction(action, server);
        action.IntParams![Layout.ResultInt.ArgAbstractIDA] = server.TakeNetworkIDs(action.IntParams[Layout.ResultInt.ArgSpawnNumber]);
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, Data.Racing.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        (WeaponNetworkID, SpawnNetworkID) = (ints[places.ArgNetworkID], ints[places.ArgAbstractIDA]);
        (SpawnNumber, TrackPieceID, RandomIndex) = (ints[places.ArgSpawnNumber], ints[places.ArgTrackPieceId], ints[places.ArgRandomIndex]);
        SplineDistance = action.FloatParams![Layout.ResultFloat.ArgSplineDistance];
    }
}
