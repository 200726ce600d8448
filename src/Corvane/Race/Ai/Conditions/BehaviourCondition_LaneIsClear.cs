using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Is the lane ahead free of things of some kinds?</summary>
public sealed class BehaviourCondition_LaneIsClear : BehaviourCondition_Base
{
    public List<TrackObjectTypes> ObjectTypes = [];
    public float DistanceAhead = 30;

    private readonly List<RuntimeTrackPiece> m_path = new(32);

    public override bool TestCondition(AIMemory memory)
    {
        RaceWorldInformation world = RaceScene.Road;
        if (world.GetLocationForCharacterIndex(memory.GetInputField(AIMemoryTypes.CharacterID, 0)) is not { } location)
        {
            return false;
        }
        ZKR_SplineUtilities.GetPathPieces(m_path, RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID), location.SplineDistance, DistanceAhead);
        bool isClear = !world.PathContainsObject(m_path, ObjectTypes, location.SplineDistance, DistanceAhead);
        m_path.Clear();                                                     // trees serve race after race, and a piece holds its whole course
        return isClear;
    }
}
