namespace Corvane.Race.Track;

/// <summary>Measures of the road that racers, drivers and track share, in metres.</summary>
public static class TrackConstants
{
    public const int InvalidPieceID = -1;
    public const float LaneSeperation = 3;
    public const float LaneSeperationHalved = 1.5f;
    public const float LaneChangeDetectionToleranceMin = 0.5f;
    public const float LaneChangeDetectionToleranceMinSq = 0.25f;
    public const float LaneHeightDetectionToleranceMax = 0.5f;
    public const float SplineLengthTolerance = 0.01f;
    public const float DefaultVehicleHalfLength = 2;
    public const float DefaultVehicleHalfWidth = 1;
    public const float GrindingEdgeTolerance = 0.01f;
    public const float GrindingEdgeOffset = 0.1f;
    public const float GrindingEdgeDetectDistance = 1.5f;
    public const float DistanceAfterFinishLineToAutoTriggerFinish = 2;

    /// <summary>Ways to leave a piece.</summary>
    public enum Direction { Left, Right, Forward, Back }
}
