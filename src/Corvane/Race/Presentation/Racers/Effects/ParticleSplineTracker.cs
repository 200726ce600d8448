using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.Race.Presentation;

/// <summary>Keeps a part of an effect in the middle of the road, beside the racer that shows it.</summary>
public sealed class ParticleSplineTracker : Component
{
    private Character? m_character;

    protected override void OnEnable() => m_character = GetComponentInParent<Character>();

    protected override void LateUpdate()
    {
        if (m_character.OrNull() is { TrackMovementController.CurrentTrackPiece: { } piece } racer)
        {
            SplinePosition left = OutermostLane(piece, TrackConstants.Direction.Left).Spline.FindNearestPointOnSpline(racer.CurrentPosition);
            SplinePosition right = OutermostLane(piece, TrackConstants.Direction.Right).Spline.FindNearestPointOnSpline(racer.CurrentPosition);
            (Vector3 place, Quaternion along) = (default, Quaternion.Identity);
            left.GetTransform(ref place, ref along);
            Transform.SetPositionAndRotation((left.m_position + right.m_position) / 2, along);
        }
    }

    private static RuntimeTrackPiece OutermostLane(RuntimeTrackPiece piece, TrackConstants.Direction side) => ZKR_SplineUtilities.GetLane(piece, side, Course.LaneCount)!;
}
