using Corvane.Meta.Roster;
using Corvane.Race.Track;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net.Actions;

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
        (int[] ints, Data.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        PowerupType = PowerupOf(ints[places.ArgPowerup]);
        (SpawnCount, Level) = (ChargesOf(ints[places.ArgSpawnNumber]), ints[places.ArgLevel]);
        (TargetIndex, NetworkID) = (ints[places.ArgTargetIndex], ints[places.ArgNetworkID]);
        IsDebug = action.BoolParams is { } bools && bools[Layout.ResultBool.ArgIsDebug];
    }
}

/// <summary>Where a racer's projectile is now.</summary>
public sealed class ProjectileSyncActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.PowerupProjectileSync, "ProjectileSync", playerIndex, canSend)
{
    public int NetworkID { get; private set; }

    public int TrackPieceId { get; private set; }

    public float SplineDistance { get; private set; }

    public float RibbonOffset { get; private set; }

    public Quaternion Rotation { get; private set; }

    public float Velocity { get; private set; }

    public void Send(int networkID, TrackObjectLocation location, float velocity)
    {
        if (Outgoing is { IntParams: { } ints, FloatParams: { } floats })
        {
            ints[Layout.SendInt.ArgNetworkID] = networkID;
            ints[Layout.SendInt.ArgTrackPieceId] = location.TrackPieceID;
            floats[Layout.SendFloat.ArgSplineDistance] = location.SplineDistance;
            floats[Layout.SendFloat.ArgRibbonOffset] = location.RibbonOffset;
            floats[Layout.SendFloat.ArgAngle] = TrackHeading.Of(location.Rotation, location.TrackPieceID, location.SplineDistance);
            floats[Layout.SendFloat.ArgVelocity] = velocity;
            SendMessage(Now);
        }
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, float[] floats) = (action.IntParams!, action.FloatParams!);
        (NetworkID, TrackPieceId) = (ints[Layout.ResultInt.ArgNetworkID], ints[Layout.ResultInt.ArgTrackPieceId]);
        (SplineDistance, RibbonOffset) = (floats[Layout.ResultFloat.ArgSplineDistance], floats[Layout.ResultFloat.ArgRibbonOffset]);
        Velocity = floats[Layout.ResultFloat.ArgVelocity];
        Rotation = TrackHeading.ToWorld(floats[Layout.ResultFloat.ArgAngle], TrackPieceId, SplineDistance, RibbonOffset, out _);
    }
}

/// <summary>A racer was hit and for how long it suffers.</summary>
public sealed class CharacterDamageExplosiveActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.CharacterDamageExplosive, "CharacterDamageExplosive", playerIndex, canSend)
{
    /// <summary>Seconds.</summary>
    public float Duration { get; private set; }

    public int AggressorId { get; private set; }

    public Glimlet PowerupType { get; private set; }

    public void Send(float duration, int aggressorId, Glimlet powerupType)
    {
        if (Outgoing is { IntParams: { } ints, FloatParams: { } floats })
        {
            ints[Layout.SendInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(powerupType);
            ints[Layout.SendInt.ArgOriginatorIndex] = aggressorId;
            floats[Layout.SendFloat.ArgModifier] = duration;
            SendMessage(Now);
        }
    }

    protected override void Read(PlayerAction action)
    {
        AggressorId = action.IntParams![Layout.ResultInt.ArgOriginatorIndex];
        PowerupType = PowerupOf(action.IntParams[Layout.ResultInt.ArgPowerup]);
        Duration = action.FloatParams![Layout.ResultFloat.ArgModifier];
    }
}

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
        (int[] ints, Data.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        (WeaponNetworkID, SpawnNetworkID) = (ints[places.ArgNetworkID], ints[places.ArgAbstractIDA]);
        (SpawnNumber, TrackPieceID, RandomIndex) = (ints[places.ArgSpawnNumber], ints[places.ArgTrackPieceId], ints[places.ArgRandomIndex]);
        SplineDistance = action.FloatParams![Layout.ResultFloat.ArgSplineDistance];
    }
}
