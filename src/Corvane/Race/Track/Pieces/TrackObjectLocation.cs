using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>Where something stands, on the track and in the world. Holders share it: a change holds for all of them.</summary>
public sealed class TrackObjectLocation
{
    public TrackObjectLocation(int trackChunkID, int trackPieceID, float splineDistance, float ribbonOffset, Vector3 position, Quaternion rotation, Component? trackObject = null) =>
        Set(trackChunkID, trackPieceID, splineDistance, ribbonOffset, position, rotation, trackObject);

    public TrackObjectLocation(Character character) => Set(character);

    /// <summary>The object that stands here, or null.</summary>
    public Component? TrackObject { get; private set; }

    public int TrackPieceID { get; private set; }

    public int TrackChunkID { get; private set; }

    public float SplineDistance { get; private set; }

    /// <summary>Metres to the right of the piece's path.</summary>
    public float RibbonOffset { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    public void Set(int trackChunkID, int trackPieceID, float splineDistance, float ribbonOffset, Vector3 position, Quaternion rotation, Component? trackObject)
    {
        (TrackChunkID, TrackPieceID, SplineDistance, RibbonOffset) = (trackChunkID, trackPieceID, splineDistance, ribbonOffset);
        (Position, Rotation, TrackObject) = (position, rotation, trackObject);
    }

    public void Set(Character character)
    {
        MainTrackMovementController movement = character.TrackMovementController;
        Set(movement.CurrentTrackPiece!.ChunkID, movement.CurrentTrackPiece.Identifier, movement.SplineDistance, movement.RibbonOffset,
            character.Transform.Position, character.Transform.Rotation, null);
    }

    /// <summary>Replaces the place in the world only.</summary>
    public void OverrideTransform(Vector3 position, Quaternion rotation) => (Position, Rotation) = (position, rotation);
}
