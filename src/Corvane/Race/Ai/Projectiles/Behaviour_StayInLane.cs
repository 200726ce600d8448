/*
 * Carries a thing along the spline at a fixed sideways offset. The update advances the stored
 * spline distance, takes the pose there, shifts it by the ribbon offset and stores the result for
 * the next update.
 */
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Moves something along its lane.</summary>
public sealed class Behaviour_StayInLane : Behaviour_Base
{
    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        TrackObjectLocation location = memory.GetPersistentField<TrackObjectLocation>(AIMemoryTypes.Position)!;
        RuntimeTrackPiece piece = RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID)!;
        // A speed of 20 over 0.05 seconds advances 1. The call may move piece on to the next one,
        // so its identifiers are read afterwards.
        SplinePosition place = ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, location.SplineDistance, memory.GetInputField(AIMemoryTypes.Speed, 0f) * timeDelta);
        (Vector3 position, Quaternion rotation) = (location.Position, location.Rotation);
        place.GetTransform(ref position, ref rotation);
        // The offset runs along the road's own sideways axis and is stored unchanged, which keeps
        // the lane through bends.
        position += Vector3.Transform(Vector3.UnitX, rotation) * location.RibbonOffset;
        location.Set(piece.ChunkID, piece.Identifier, place.m_splineDistance, location.RibbonOffset, position, rotation, null);
        return BehaviourStates.Running;
    }
}
