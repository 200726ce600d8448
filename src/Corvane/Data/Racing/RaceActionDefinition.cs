/*
 * Turns one record of argument positions into properties that serve as indices into a parameter
 * array. The constructor sends each position through ProcessArgument, which maps the marker for an
 * absent argument to 0 and counts the others in ArgumentCount. All of this happens during
 * construction, and nothing changes an instance afterwards.
 */
using Tarvo.Enums;
using Record = ClientDataApi.RaceActionDefinition;

namespace Corvane.Data.Racing;

/// <summary>
/// Where the arguments of a race action stand in one of its parameter arrays. An argument that the action does not carry reads 0.
/// </summary>
public sealed class RaceActionDefinition : DataDefinition<RaceAction, RaceActionDefinition>
{
    /// <summary>
    /// The record's marker for an absent argument; it is replaced on reading, so no property
    /// returns it.
    /// </summary>
    private const int NotCarried = -1;

    public RaceActionDefinition(Record record)
    {
        RaceAction = record.RaceAction;
        // Each position must go through ProcessArgument exactly once, because the call also counts
        // it: a second call would make ArgumentCount too large, a skipped one too small. The order
        // of these lines does not matter. A new argument needs a line here as well as its
        // property.
        ArgIsDebug = ProcessArgument(record.ArgIsDebug);
        ArgIsForced = ProcessArgument(record.ArgIsForced);
        ArgPowerup = ProcessArgument(record.ArgPowerup);
        ArgSpawnNumber = ProcessArgument(record.ArgSpawnNumber);
        ArgOriginatorIndex = ProcessArgument(record.ArgOriginatorIndex);
        ArgTargetIndex = ProcessArgument(record.ArgTargetIndex);
        ArgDropStart = ProcessArgument(record.ArgDropStart);
        ArgDropDistance = ProcessArgument(record.ArgDropDistance);
        ArgSplineDistance = ProcessArgument(record.ArgSplineDistance);
        ArgRibbonOffset = ProcessArgument(record.ArgRibbonOffset);
        ArgModifier = ProcessArgument(record.ArgModifier);
        ArgTrackPieceId = ProcessArgument(record.ArgTrackPieceId);
        ArgAngle = ProcessArgument(record.ArgAngle);
        ArgVelocity = ProcessArgument(record.ArgVelocity);
        ArgRandomIndex = ProcessArgument(record.ArgRandomIndex);
        ArgNetworkID = ProcessArgument(record.ArgNetworkID);
        ArgCollisionType = ProcessArgument(record.ArgCollisionType);
        ArgAbstractIDType = ProcessArgument(record.ArgAbstractIDType);
        ArgAbstractIDA = ProcessArgument(record.ArgAbstractIDA);
        ArgAbstractIDB = ProcessArgument(record.ArgAbstractIDB);
        ArgSecondaryPowerup = ProcessArgument(record.ArgSecondaryPowerup);
        ArgSecondarySpawnNumber = ProcessArgument(record.ArgSecondarySpawnNumber);
        ArgLevel = ProcessArgument(record.ArgLevel);
    }

    public RaceAction RaceAction { get; }

    /// <summary>How long the parameter array is.</summary>
    public int ArgumentCount { get; private set; }

    public int ArgIsDebug { get; }

    public int ArgIsForced { get; }

    public int ArgPowerup { get; }

    public int ArgSpawnNumber { get; }

    public int ArgOriginatorIndex { get; }

    public int ArgTargetIndex { get; }

    public int ArgDropStart { get; }

    public int ArgDropDistance { get; }

    public int ArgSplineDistance { get; }

    public int ArgRibbonOffset { get; }

    public int ArgModifier { get; }

    public int ArgTrackPieceId { get; }

    public int ArgAngle { get; }

    public int ArgVelocity { get; }

    public int ArgRandomIndex { get; }

    public int ArgNetworkID { get; }

    public int ArgCollisionType { get; }

    public int ArgAbstractIDType { get; }

    public int ArgAbstractIDA { get; }

    public int ArgAbstractIDB { get; }

    public int ArgSecondaryPowerup { get; }

    public int ArgSecondarySpawnNumber { get; }

    public int ArgLevel { get; }

    /// <summary>
    /// Returns the position to store and counts it on the way. With 0, 1 and 2 in the record and -1
    /// everywhere else, those three are kept and ArgumentCount ends at 3.
    /// </summary>
    private int ProcessArgument(int apiArgument)
    {
        if (apiArgument == NotCarried)
        {
            return 0;
        }
        // A position of 0 counts as well, since only -1 means absent.
        ArgumentCount++;
        return apiArgument;
    }
}
