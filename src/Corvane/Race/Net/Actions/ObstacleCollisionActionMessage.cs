using RaceServerAPI;

namespace Corvane.Race.Net;

/// <summary>A racer or its weapon has run into an obstacle.</summary>
public sealed class ObstacleCollisionActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.ObstacleCollision, "ObstacleCollision", playerIndex, canSend)
{
    public enum CollisionTarget { Character, Weapon }

    /// <summary>How the two are found: first the obstacle, then what it hit.</summary>
    public enum CollisionIdentities { StaticStatic, StaticNetwork, NetworkStatic, NetworkNetwork }

    public CollisionTarget TargetType { get; private set; }

    public CollisionIdentities IdentitiesType { get; private set; }

    public long CollisionTimeMilliseconds => ActionTime;

    public int ObstacleID { get; private set; }

    public int TargetID { get; private set; }

    public void Send(int obstacleID, int targetID, long collisionTimeMilliseconds, CollisionTarget targetType, CollisionIdentities identitiesType)
    {
        if (Outgoing is { IntParams: { } ints })
        {
            ints[Layout.SendInt.ArgCollisionType] = (int)targetType;
            ints[Layout.SendInt.ArgAbstractIDType] = (int)identitiesType;
            ints[Layout.SendInt.ArgAbstractIDA] = obstacleID;
            ints[Layout.SendInt.ArgAbstractIDB] = targetID;
            SendMessage(collisionTimeMilliseconds);
        }
    }

    /// <summary>How to find the obstacle.</summary>
    public InstanceIdentityType GetObstacleIdentity(out int id)
    {
        id = ObstacleID;
        return IdentitiesType is CollisionIdentities.StaticStatic or CollisionIdentities.StaticNetwork ? InstanceIdentityType.Static : InstanceIdentityType.Network;
    }

    /// <summary>How to find what it hit.</summary>
    public InstanceIdentityType GetTargetIdentity(out int id)
    {
        id = TargetID;
        return IdentitiesType is CollisionIdentities.StaticStatic or CollisionIdentities.NetworkStatic ? InstanceIdentityType.Static : InstanceIdentityType.Network;
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, Data.Racing.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        (ObstacleID, TargetID) = (ints[places.ArgAbstractIDA], ints[places.ArgAbstractIDB]);
        (TargetType, IdentitiesType) = ((CollisionTarget)ints[places.ArgCollisionType], (CollisionIdentities)ints[places.ArgAbstractIDType]);
    }
}
