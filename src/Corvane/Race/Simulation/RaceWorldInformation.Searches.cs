using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What computer drivers and projectiles ask: who is near, what lies ahead.</summary>
public sealed partial class RaceWorldInformation
{
    private readonly List<int> m_nearbyChunks = [];

    /// <summary>Fills the list with the session indices of the racers around one, without that one.</summary>
    public void GetNearbyCharacters(List<int> characters, int characterID, int chunksToSearchAhead, int chunksToSearchBehind, bool participantsOnly)
    {
        characters.Clear();
        if (m_characterLocations.TryGetValue(characterID, out TrackObjectLocation? location))
        {
            GetNearbyCharactersOfChunk(characters, location.TrackChunkID, chunksToSearchAhead, chunksToSearchBehind, characterID, participantsOnly);
        }
    }

    /// <summary>Fills the list with the session indices of the racers in a chunk and around it.</summary>
    public void GetNearbyCharactersOfChunk(List<int> characters, int trackChunkID, int chunksToSearchAhead, int chunksToSearchBehind, int characterIDToIgnore, bool participantsOnly)
    {
        characters.Clear();
        m_nearbyChunks.Clear();
        GetNeighbouringChunks(trackChunkID, m_nearbyChunks, chunksToSearchAhead, chunksToSearchBehind);
        foreach ((int index, TrackObjectLocation location) in m_characterLocations)
        {
            if (index != characterIDToIgnore && m_nearbyChunks.Contains(location.TrackChunkID)
                && (!participantsOnly || RaceScene.Session.GetPlayer(index)?.IsParticipant == true))
            {
                characters.Add(index);
            }
        }
    }

    /// <summary>Makes or changes a location to be a place on a piece.</summary>
    public void GetLocationFromTrackPiece(RuntimeTrackPiece piece, float splineDistance, TrackObjectLocation location)
    {
        (Vector3 position, Quaternion rotation) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(splineDistance).GetTransform(ref position, ref rotation);
        location.Set(piece.ChunkID, piece.Identifier, splineDistance, 0, position, rotation, null);
    }

    /// <summary>The nearest object of a type ahead, within so many chunks, on road with a wanted and no unwanted markup; or null.</summary>
    public TrackObjectLocation? GetNearbyTrackObject(
        TrackObjectTypes type, RuntimeTrackPiece currentPiece, float distanceAlongSpline, int chunksAheadToSearch,
        List<TrackMarkupTypes>? includeTags = null, List<TrackMarkupTypes>? excludeTags = null)
    {
        Vector3 from = currentPiece.Spline.GetPositionOnSplineWithDistance(distanceAlongSpline).m_position;
        int chunkID = currentPiece.ChunkID;
        for (int i = 0; i < chunksAheadToSearch; i++)
        {
            (TrackObjectLocation? nearest, float best) = (null, float.MaxValue);
            List<TrackObjectLocation>? objects = GetObjectsInChunk(type, chunkID);
            for (int j = 0; j < (objects?.Count ?? 0); j++)
            {
                TrackObjectLocation location = objects![j];
                float distance = Vector3.DistanceSquared(location.Position, from);
                if (distance < best && (i > 0 || location.SplineDistance > distanceAlongSpline) && HasValidMarkup(location, includeTags, excludeTags))
                {
                    (nearest, best) = (location, distance);
                }
            }
            if (nearest is not null)
            {
                return nearest;
            }
            chunkID = m_chunks[chunkID].Next[0];
        }
        return null;
    }

    /// <summary>Whether an object is still level with a chunk or ahead of it, within so many chunks.</summary>
    public bool ObjectIsStillValid(TrackObjectLocation location, int currentTrackChunk, int chunksToCheck)
    {
        for (int chunkID = location.TrackChunkID; chunksToCheck > 0; chunksToCheck--, chunkID = m_chunks[chunkID].Previous[0])
        {
            if (chunkID == currentTrackChunk)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>Whether an object of one of the types stands on a path, from a place on its first piece over so many metres.</summary>
    public bool PathContainsObject(List<RuntimeTrackPiece> path, List<TrackObjectTypes> objectTypes, float startPoint, float distance)
    {
        float start = Math.Max(startPoint, 0);
        foreach (RuntimeTrackPiece piece in path)
        {
            foreach (TrackObjectTypes type in objectTypes)
            {
                if (PieceContainsObject(piece, type, start, start + distance))
                {
                    return true;
                }
            }
            distance -= piece.Spline.TotalLength - start;
            start = 0;
            if (distance <= 0)
            {
                break;
            }
        }
        return false;
    }

    private bool PieceContainsObject(RuntimeTrackPiece piece, TrackObjectTypes type, float from, float to)
    {
        List<TrackObjectLocation>? objects = GetObjectsInChunk(type, piece.ChunkID);
        for (int i = 0; i < (objects?.Count ?? 0); i++)
        {
            if (objects![i].TrackPieceID == piece.Identifier && objects[i].SplineDistance >= from && objects[i].SplineDistance <= to)
            {
                return true;
            }
        }
        return false;
    }

    private static bool HasValidMarkup(TrackObjectLocation location, List<TrackMarkupTypes>? includeTags, List<TrackMarkupTypes>? excludeTags) =>
        (includeTags is not { Count: > 0 } && excludeTags is not { Count: > 0 })
        || (RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID) is { } piece
            && ZKR_SplineUtilities.PieceHasValidMarkup(piece, includeTags, excludeTags, location.SplineDistance));
}
