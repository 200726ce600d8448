using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Ai;

/// <summary>What a driver sees of the lanes beside its own.</summary>
internal static class LaneView
{
    /// <summary>So far from the middle of its lane a racer may touch what stands in the next one.</summary>
    private const float Leaning = 0.6f;

    private static readonly List<RuntimeTrackPiece> s_path = [];

    public static bool LeansToOccupiedLane(MainTrackMovementController movement, List<TrackObjectTypes> objectTypes, float distanceAhead)
    {
        Direction side = movement.RibbonOffset < 0 ? Direction.Left : Direction.Right;
        if (Math.Abs(movement.RibbonOffset) < Leaning || movement.CurrentTrackPiece?.GetLaneChangePiece(side, movement.SplineDistance) is not { } beside)
        {
            return false;
        }
        ZKR_SplineUtilities.GetPathPieces(s_path, beside, movement.SplineDistance, distanceAhead);
        return RaceWorldInformation.Instance!.PathContainsObject(s_path, objectTypes, movement.SplineDistance, distanceAhead);
    }
}
