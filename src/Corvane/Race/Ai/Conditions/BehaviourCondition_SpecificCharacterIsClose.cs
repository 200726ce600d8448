using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Is the racer that the input names near the place that the runner is at? Projectiles ask it about their target.</summary>
public sealed class BehaviourCondition_SpecificCharacterIsClose : BehaviourCondition_Base
{
    public int ChunksToLookAhead = 1;
    public int ChunksToLookBehind = 1;
    public float DistanceTolerance = 10;
    public bool ParticipantsOnly;

    private readonly List<int> m_nearby = new(32);

    public override bool TestCondition(AIMemory memory)
    {
        if (Runner(memory) is not { TrackMovementController.CurrentTrackPiece: { } piece } target)
        {
            return false;
        }
        RaceScene.Road.GetNearbyCharactersOfChunk(m_nearby, piece.ChunkID, ChunksToLookAhead, ChunksToLookBehind, -1, ParticipantsOnly);
        Vector3 position = memory.GetInputField<Vector3>(AIMemoryTypes.Position);
        return m_nearby.Contains(target.CharacterSessionIndex) && Vector3.DistanceSquared(target.CurrentPosition, position) < DistanceTolerance * DistanceTolerance;
    }
}
