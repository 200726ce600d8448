namespace Corvane.Race.Net;

/// <summary>Where a racer was at one moment of the race clock, and how it moved.</summary>
/// <param name="TimeStamp">The race clock.</param>
/// <param name="Position">Its place in the world.</param>
/// <param name="Rotation">How it stood there.</param>
/// <param name="Steering">Its steering angle.</param>
/// <param name="Speed">Metres a second.</param>
/// <param name="PieceIndex">The track piece; -1 off the track.</param>
/// <param name="SplineDistance">Metres along the piece.</param>
/// <param name="RibbonOffset">Metres to the right of the piece's middle.</param>
public readonly record struct SnapshotData(
    long TimeStamp, Vector3 Position, Quaternion Rotation, float Steering, float Speed, int PieceIndex, float SplineDistance, float RibbonOffset);
