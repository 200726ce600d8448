using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>Drives straight on along the road, away from its edges.</summary>
public sealed class Behaviour_DefaultDriving : Behaviour_Driving
{
    public bool ShouldRubberband = true;

    protected override BehaviourStates OnUpdate(AIMemory memory, float timeDelta)
    {
        float steering = GetSteeringValueTo(memory, 0);
        Direction? edge = SteeringEdgeCorrection(memory, Movement(memory).CurrentTrackPiece!, ref steering) ?? ContinueLastSteering(memory, ref steering);
        if (edge is { } side)
        {
            memory.SetPersistentField(AIMemoryTypes.CloseToEdge, side == Direction.Left ? -1 : 1);
        }
        else
        {
            memory.ClearPersistentMemory(AIMemoryTypes.CloseToEdge);
        }
        Steer(memory, steering);
        if (ShouldRubberband)
        {
            Rubberband(memory);
        }
        return BehaviourStates.Running;
    }

    protected override void OnLeave(AIMemory memory)
    {
        base.OnLeave(memory);
        memory.ClearPersistentMemory(AIMemoryTypes.CloseToEdge);
    }

    /// <summary>Holds the wheel while the racer is within a lane of the edge that it met last.</summary>
    private static Direction? ContinueLastSteering(AIMemory memory, ref float steering)
    {
        if (memory.GetPersistentField<IntObject>(AIMemoryTypes.CloseToEdge)?.Value is not { } lastEdge)
        {
            return null;
        }
        RuntimeTrackPiece? piece = Movement(memory).CurrentTrackPiece;
        SplinePosition place = ZKR_SplineUtilities.GetClosestSplinePositionFromAdjacentSplines(Position(memory), ref piece, null, Direction.Forward, false);
        Direction side = lastEdge < 0 ? Direction.Left : Direction.Right;
        if (piece!.GetLaneChangePiece(side, place.m_splineDistance)?.GetLaneChangePiece(side, place.m_splineDistance) is not null)
        {
            return null;
        }
        steering = memory.GetInputField(AIMemoryTypes.Steering, steering);
        return side;
    }
}
