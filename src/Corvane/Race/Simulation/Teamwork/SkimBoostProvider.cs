using Corvane.Race.Track;

namespace Corvane.Race.Simulation;

/// <summary>Pulls team-mates that were slowed along as its racer passes them at speed.</summary>
public sealed class SkimBoostProvider : Component
{
    private Character m_character = null!;

    public void SetUp(Character character)
    {
        m_character = character;
        character.OnOvertakeCharacterIndex += OnOvertakeCharacterIndex;
    }

    protected override void OnDestroy()
    {
        if (m_character != null)
        {
            m_character.OnOvertakeCharacterIndex -= OnOvertakeCharacterIndex;
        }
    }

    private void OnOvertakeCharacterIndex(int index)
    {
        if (RaceScene.Racers.GetCharacterFromSessionIndex(index) is not { } overtaken || !overtaken.IsFriendlyTo(m_character))
        {
            return;
        }
        CharacterParameters handling = m_character.Params;
        if (IsClose(overtaken) && m_character.CurrentSpeed >= handling.TrackMaxSpeed * handling.SkimBoostSpeedFactor)
        {
            overtaken.TakeSkimBoost(m_character.CharacterID);
        }
    }

    /// <summary>In the same part of the track, or at most one ahead.</summary>
    private bool IsClose(Character overtaken)
    {
        RuntimeTrackPiece? own = m_character.TrackMovementController.CurrentTrackPiece, other = overtaken.TrackMovementController.CurrentTrackPiece;
        return own is not null && other is not null && (own.ChunkID == other.ChunkID || own.ChunkID == other.NextPiece?.ChunkID);
    }
}
