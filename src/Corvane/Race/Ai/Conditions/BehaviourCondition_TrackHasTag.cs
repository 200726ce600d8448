/*
 * Asks the runner's current track piece whether it has the markup at the present spline distance;
 * a missing movement controller or piece gives no.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>Does the track carry a markup where the runner is?</summary>
public sealed class BehaviourCondition_TrackHasTag : BehaviourCondition_Base
{
    public TrackMarkupTypes TrackMarkup = TrackMarkupTypes.DriftLane;

    public override bool TestCondition(AIMemory memory) =>
        memory.GetInputField<MainTrackMovementController>(AIMemoryTypes.MovementController) is { } movement
        && movement.CurrentTrackPiece?.ContainsMarkupType(TrackMarkup, movement.SplineDistance) == true;
}
