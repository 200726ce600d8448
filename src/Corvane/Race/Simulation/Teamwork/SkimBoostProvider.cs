using Corvane.Race.Track;

namespace Corvane.Race.Simulation;

/// <summary>Pulls team-mates that were slowed along as its racer passes them at speed.</summary>
public sealed class SkimBoostProvider : OvertakingListener
{
    protected override void OnOvertakeCharacterIndex(int index)
    {
        if (RaceScene.Racers.GetCharacterFromSessionIndex(index) is not { } overtaken || !overtaken.IsFriendlyTo(Character))
        {
            return;
        }
        CharacterParameters handling = Character.Params;
        if (IsClose(overtaken) && Character.CurrentSpeed >= handling.TrackMaxSpeed * handling.SkimBoostSpeedFactor)
        {
            overtaken.TakeSkimBoost(Character.CharacterID);
        }
    }

    /// <summary>In the same part of the track, or at most one ahead.</summary>
    private bool IsClose(Character overtaken)
    {
        RuntimeTrackPiece? own = Character.TrackMovementController.CurrentTrackPiece, other = overtaken.TrackMovementController.CurrentTrackPiece;
        return own is not null && other is not null && (own.ChunkID == other.ChunkID || own.ChunkID == other.NextPiece?.ChunkID);
    }
}
